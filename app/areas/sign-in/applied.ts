import { ref } from 'vue'

/** A company has just applied from here, and has no password yet. */
export const applied = ref(false)
