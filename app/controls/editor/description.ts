// How a form and the page that edits its description speak to each other. `DescriptionBlock` is the form's side.

/** It is opened with the description as a JSON text in `data`. */
export const DESCRIPTION_PAGE = 'pages-hotel/hotel-desc/hotel-desc'

/** The app-wide event that brings the edited HTML back. */
export const DESCRIPTION_EVENT = 'bus_data'

/** The answer that stands for no description. */
export const NO_DESCRIPTION = '<p></p>'
