/** The app's drawings: one set on a 24 × 24 field with one line weight. */
export const icons = {
  back: 'M15 5l-7 7 7 7',
  go: 'M9 5l7 7-7 7',
  down: 'M6 9l6 6 6-6',
  up: 'M6 15l6-6 6 6',
  close: 'M6 6l12 12M18 6L6 18',
  add: 'M12 5v14M5 12h14',
  tick: 'M5 12l5 5 9-10',
  search: 'M17 11a6 6 0 1 1-12 0 6 6 0 0 1 12 0M16 16l4 4',
  scan: 'M4 8V5h3M17 5h3v3M20 16v3h-3M7 19H4v-3M4 12h16',
  home: 'M4 11l8-7 8 7v9H4zM10 20v-5h4v5',
  list: 'M5 5h14M5 12h9M5 19h14',
  quick: 'M13 3L5 14h6l-1 7 8-11h-6z',
  grid: 'M4 4h7v7H4zM13 4h7v7h-7zM4 13h7v7H4zM13 13h7v7h-7z',
  chat: 'M4 5h16v11H9l-5 4z',
  app: 'M5 6h14M12 6v13M7 11h10',
} as const

export type IconName = keyof typeof icons
