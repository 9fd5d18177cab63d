// The app's drawings: one set on a 24 × 24 field with one line weight.

const ring = (x: number, y: number, r: number) => `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`

/**
 * A rounded rectangle as one closed outline, with x and y as its top left corner and r as the
 * radius of all four corners. The radius may be at most half of the shorter side; beyond that a
 * straight side would get a negative length and run backwards. The text begins with an absolute M,
 * so it can stand before or after other pieces of a drawing, as `copy` and `mail` use it.
 */
const box = (x: number, y: number, width: number, height: number, r = 2) => {
  // Each corner is a quarter circle from where the pen is, since dx and dy are both r in size and
  // only their signs differ. The flags 0 and 1 choose the short arc and the clockwise turn; with
  // the last flag at 0 the corners would bend inwards.
  const corner = (dx: number, dy: number) => `a${r} ${r} 0 0 1 ${dx} ${dy}`
  // What is left of each side between its two corners: 18 by 14 with the default radius of 2 gives
  // straight runs of 14 and 10.
  const [w, h] = [width - 2 * r, height - 2 * r]
  // The outline starts behind the top left corner and goes clockwise, so the signs of the corners
  // must follow the same order. For 4, 4, 7, 7, 1.5 it goes from 5.5,4 right to 9.5,4, round to
  // 11,5.5, down to 11,9.5, round to 9.5,11, left to 5.5,11, round to 4,9.5, up to 4,5.5 and round
  // to 5.5,4 again. All steps after the first are relative, so x and y matter only in the M.
  return `M${x + r} ${y}h${w}${corner(r, r)}v${h}${corner(-r, r)}h${-w}${corner(-r, -r)}v${-h}${corner(r, -r)}`
}

export const icons = {
  // moving about
  back: 'M15 5l-7 7 7 7',
  go: 'M9 5l7 7-7 7',
  down: 'M6 9l6 6 6-6',
  up: 'M6 15l6-6 6 6',
  folded: 'M9 6l7 6-7 6z',
  unfolded: 'M6 9h12l-6 7z',
  close: 'M6 6l12 12M18 6L6 18',
  home: 'M4 11l8-7 8 7v9H4zM10 20v-5h4v5',
  list: 'M5 5h14M5 12h9M5 19h14',
  quick: 'M13 3L5 14h6l-1 7 8-11h-6z',
  grid: box(4, 4, 7, 7, 1.5) + box(13, 4, 7, 7, 1.5) + box(4, 13, 7, 7, 1.5) + box(13, 13, 7, 7, 1.5),
  chat: 'M4 5h16v11H9l-5 4z',
  leave: 'M13 4H5v16h8M10 12h10M16.5 8.5L20 12l-3.5 3.5',

  // doing
  add: 'M12 5v14M5 12h14',
  minus: 'M5 12h14',
  tick: 'M5 12l5 5 9-10',
  unticked: ring(12, 12, 8.5),
  ticked: ring(12, 12, 8.5) + 'M8 12l3 3 5-5.5',
  search: ring(11, 11, 6) + 'M15.5 15.5L20 20',
  scan: 'M4 8V5h3M17 5h3v3M20 16v3h-3M7 19H4v-3M4 12h16',
  edit: 'M4.5 19.5l1-4.5L16.5 4l3.5 3.5-11 11zM14 6.5l3.5 3.5',
  trash: 'M4.5 7h15M9.5 7V4h5v3M6.5 7l.8 13h9.4l.8-13M10.3 11v5.5M13.7 11v5.5',
  filter: 'M4 5h16l-6.2 7.5V19l-3.6-2v-4.5z',
  sort: 'M8 5v14M4.5 15.5L8 19l3.5-3.5M16 19V5M12.5 8.5L16 5l3.5 3.5',
  more: ring(5.5, 12, 0.7) + ring(12, 12, 0.7) + ring(18.5, 12, 0.7),
  refresh: 'M19.5 12a7.5 7.5 0 1 1-2.4-5.5M17.6 3v4h-4',
  swap: 'M4 8h14l-3-3M20 16H6l3 3',
  undo: 'M9 6l-4.5 4.5L9 15M4.5 10.5H15a4.5 4.5 0 0 1 0 9h-4',
  bold: 'M7 5h5.5a3.5 3.5 0 0 1 0 7H7zM7 12h6.5a3.5 3.5 0 0 1 0 7H7z',
  italic: 'M10 5h7M7 19h7M14 5l-4 14',
  underline: 'M7 4v7a5 5 0 0 0 10 0V4M6 20h12',
  heading: 'M6 5v14M18 5v14M6 12h12',
  alignCenter: 'M4 5h16M7 10h10M4 15h16M7 20h10',
  alignRight: 'M4 5h16M10 10h10M4 15h16M10 20h10',
  redo: 'M15 6l4.5 4.5L15 15M19.5 10.5H9a4.5 4.5 0 0 0 0 9h4',
  send: 'M21 3L3 10.5l7 3.5 3.5 7zM21 3L10 14',
  copy: box(8, 8, 12, 12) + 'M5 16H4V4h12v1',
  link: 'M10 14l4-4M11 7l2-2a4.2 4.2 0 0 1 6 6l-2 2M13 17l-2 2a4.2 4.2 0 0 1-6-6l2-2',
  download: 'M12 4v11M7.5 11l4.5 4.5 4.5-4.5M4.5 20h15',
  upload: 'M12 16V5M7.5 9L12 4.5 16.5 9M4.5 20h15',

  // telling
  warning: 'M12 4l9 16H3zM12 10v4.5M12 17.2v.1',
  bell: 'M6 16.5V11a6 6 0 0 1 12 0v5.5l1.5 1.5h-15zM10 20.8h4',
  mail: box(3, 5, 18, 14) + 'M3.5 7.5L12 13l8.5-5.5',
  megaphone: 'M4 10v4h3l9 5V5l-9 5zM19 9.5a4 4 0 0 1 0 5M7 14l1.5 6',
  speaker: 'M4 9.5v5h3.5L12 18.5v-13L7.5 9.5zM15.5 9a4.2 4.2 0 0 1 0 6M18 6.5a8 8 0 0 1 0 11',

  // papers and time
  paper: 'M6 3h8l4 4v14H6zM14 3v4h4M9 12h6M9 16h6',
  approve: 'M6 3h8l4 4v14H6zM14 3v4h4M9 14l2.2 2.2L15 12',
  receipt: 'M6 3h12v18l-2-1.5-2 1.5-2-1.5-2 1.5-2-1.5L6 21zM9 8h6M9 12h6',
  contract: 'M6 3h12v18H6zM9 7.5h6M9 11h6M9 17c1.5-2.5 2-2.5 2.5-.5.4 1.3 1.5.5 3.5-1',
  calendar: box(4, 5, 16, 15) + 'M4 10h16M8 3v4M16 3v4',
  today: box(4, 5, 16, 15) + 'M4 10h16M8 3v4M16 3v4M9 15h6',
  clock: ring(12, 12, 8.5) + 'M12 7v5l3.5 2',
  history: 'M4 12a8 8 0 1 0 3-6.2M4 4v4h4M12 8v4l3 2',

  // goods and their ways
  cart: 'M3 4h2.5l2.2 11h10.1l2-8H6.3' + ring(9, 19, 1.3) + ring(16.5, 19, 1.3),
  bag: 'M5 8h14l1 12.5H4zM8.5 11V7a3.5 3.5 0 0 1 7 0v4',
  box: 'M12 3l8 4.2v9.6L12 21l-8-4.2V7.2zM4 7.2l8 4.3 8-4.3M12 11.5V21',
  split: 'M12 4v5M12 9L6 15v5M12 9l6 6v5M3.5 17.5L6 20l2.5-2.5M15.5 17.5L18 20l2.5-2.5',
  truck: 'M5 17H3V6h11v11H9.2M14 9.5h4l3 3.5v4h-2' + ring(7.1, 17.2, 2) + ring(17, 17.2, 2),
  warehouse: 'M3 20V9l9-5 9 5v11M7 20v-8h10v8M7 16h10',
  tag: 'M4 4h8l8.5 8.5-8 8L4 12z' + ring(8.2, 8.2, 1),

  // money and figures
  wallet: box(3.5, 7, 17, 13) + 'M20.5 11.5H16a2 2 0 0 0 0 4h4.5M6 7l10-3.5V7',
  card: box(3, 5, 18, 14) + 'M3 10h18M7 15h3.5',
  coin: ring(12, 12, 8.5) + 'M8.8 7.5l3.2 4 3.2-4M12 11.5V17M9 12.2h6M9 14.6h6',
  bank: 'M4 10l8-5.5L20 10zM6.5 10v7M12 10v7M17.5 10v7M4 20h16',
  scales: 'M12 4v16M8 20h8M5 7h14M5 7l-2.5 6a2.7 2.7 0 0 0 5 0zM19 7l-2.5 6a2.7 2.7 0 0 0 5 0z',
  percent: 'M18.5 5.5l-13 13' + ring(7.5, 7.5, 2.3) + ring(16.5, 16.5, 2.3),
  chart: 'M4 4v16h16M8.5 16v-4M13 16V8M17.5 16v-6',
  trend: 'M4 17l5-6 4 3 7-8M15.5 6H20v4.5',
  gift: 'M4 8h16v4H4zM5.5 12v8.5h13V12M12 8v12.5M12 8c-1.5-5-5-5-5-2.7C7 8 12 8 12 8c0 0 5 0 5-2.7 0-2.3-3.5-2.3-5 2.7',
  packet: box(5, 3, 14, 18) + 'M5 8c4 3.5 10 3.5 14 0' + ring(12, 12.5, 1.8),

  // people and places
  person: ring(12, 8, 4) + 'M4.5 20.5c.8-4 3.8-6 7.5-6s6.7 2 7.5 6',
  people: ring(9, 8.5, 3.5) + 'M2.5 20c.6-3.7 3.2-5.5 6.5-5.5s5.9 1.8 6.5 5.5M15.5 5.3a3.5 3.5 0 0 1 0 6.4M18 14.9c1.9.8 3.1 2.5 3.5 5.1',
  hire: ring(10, 8, 3.8) + 'M3 20c.7-3.7 3.4-5.6 7-5.6 1.4 0 2.6.3 3.7.8M18 14v6M15 17h6',
  network: ring(6, 12, 2.5) + ring(18, 6, 2.5) + ring(18, 18, 2.5) + 'M8.2 10.9l7.6-3.8M8.2 13.1l7.6 3.8',
  headset: 'M4.5 14v-2a7.5 7.5 0 0 1 15 0v2M4.5 13.5h3v5h-3zM16.5 13.5h3v5h-3zM19.5 18.5c0 1.6-1.7 2.5-5 2.5',
  briefcase: box(3.5, 8, 17, 12) + 'M9 8V5h6v3M3.5 13.5h17',
  pin: 'M12 21s7-6 7-11a7 7 0 0 0-14 0c0 5 7 11 7 11z' + ring(12, 10, 2.5),
  map: 'M3.5 6L9 4l6 2 5.5-2v14L15 20l-6-2-5.5 2zM9 4v14M15 6v14',
  shop: 'M4.5 12v8h15v-8M3 9l2-5h14l2 5a3 3 0 0 1-6 0 3 3 0 0 1-6 0 3 3 0 0 1-6 0M10 20v-5h4v5',
  building: 'M5 20.5V4h9v16.5M14 9.5h5v11M3 20.5h18M8.5 8h2M8.5 12h2M8.5 16h2',
  bed: 'M3 19V6M3 16h18v3M21 16v-2a3 3 0 0 0-3-3h-7v5' + ring(7, 12, 1.7),
  car: 'M4 17v-4.5L6 7h12l2 5.5V17zM4 12.5h16M6.5 17v2.5M17.5 17v2.5M7.2 14.8h.6M16.2 14.8h.6',
  flag: 'M5.5 21V4H18l-2.5 4.5L18 13H5.5',

  // things
  gear:
    ring(12, 12, 2.8) +
    ring(12, 12, 6.4) +
    'M12 3v2.6M12 18.4V21M3 12h2.6M18.4 12H21M5.6 5.6l1.9 1.9M16.5 16.5l1.9 1.9M18.4 5.6l-1.9 1.9M7.5 16.5l-1.9 1.9',
  wrench: 'M20 7.5l-3 3-3.2-.3L13.5 7l3-3a5 5 0 0 0-6.3 6.3L4 16.5 7.5 20l6.2-6.2A5 5 0 0 0 20 7.5z',
  camera: 'M4 7.5h4L9.5 5h5L16 7.5h4v12H4z' + ring(12, 13, 3.5),
  picture: box(3.5, 4.5, 17, 15) + 'M4 17l4.5-5 4 4 2.5-2.5 5 4.5' + ring(15.5, 9, 1.3),
  phone: 'M6 4h3l1.5 4.5L8.5 10a11 11 0 0 0 5.5 5.5l1.5-2L20 15v3a2 2 0 0 1-2 2A14 14 0 0 1 4 6a2 2 0 0 1 2-2z',
  mobile: box(7, 3, 10, 18) + 'M11 17.8h2',
  lock: box(5, 10.5, 14, 10) + 'M8 10.5V8a4 4 0 0 1 8 0v2.5M12 14.5v2',
  key: ring(8, 16, 3.7) + 'M10.7 13.3L19 5M15.5 8.5l3 3',
  shield: 'M12 3l7.5 3v5.5c0 5-3.5 8-7.5 9.5-4-1.5-7.5-4.5-7.5-9.5V6zM8.8 12l2.3 2.3L15.2 10',
  eye: 'M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12z' + ring(12, 12, 3),
  hidden: 'M3 12s3.5-6 9-6 9 6 9 6-3.5 6-9 6-9-6-9-6M5 4l14 16',
  star: 'M12 3.5l2.6 5.4 5.9.8-4.3 4.1 1 5.9-5.2-2.8-5.2 2.8 1-5.9-4.3-4.1 5.9-.8z',
  app: 'M5 6h14M12 6v13M7 11h10',
} as const

/**
 * Taken from the keys, so a new drawing is a valid name at once, and a removed or renamed one
 * becomes a type error wherever it is still used. This needs `icons` to stay without an annotation
 * such as Record<string, string>, which would let any text pass as a name.
 */
export type IconName = keyof typeof icons
