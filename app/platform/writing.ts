/** What is half written would be lost on the way out: whatever asks the browser to stay tells it here, too. */
export const isWriting = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }))
