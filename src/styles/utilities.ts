/*
 * Builds the list of UnoCSS rules behind the app's short classes. Compact tables, number ranges
 * and strings of colour codes go through small helpers, which expand them into pairs of class name
 * and declarations; on the way plain numbers become rpx lengths and a final `!` becomes
 * `!important`. `share` goes without that conversion, as its values are percentages and pixels
 * already, and adds a variant for natively drawn pages. Everything is spread into the one array
 * `utilities`, whose order decides between classes that set the same property.
 */
import type { Rule } from 'unocss'
import { symbols } from 'unocss'
import { withoutRpx } from './rpx.ts'

/**
 * The short classes of the app. Where two of them set the same thing, the one that stands later here wins, and
 * `!important` beats both; so the order of the families and of the members counts.
 *
 * Lengths are rpx. `!` marks a value as important.
 */
type Value = string | number
/**
 * Values are still raw here: they become CSS only in `text`.
 */
type Style = Record<string, Value>

/**
 * A number gets the unit rpx, a string only has its final `!` written out; then the rpx are
 * converted. So 20 becomes `calc(20 * var(--rpx))`, 0 becomes `0px`, and `'20rpx!'` is 20 with the
 * mark. A value without a unit must therefore be a string: `flex` as the number 1 would come out
 * as a length.
 */
const text = (value: Value) => withoutRpx(typeof value === 'number' ? `${value}rpx` : value.replace(/!$/, ' !important'))
const style = (values: Style) => Object.fromEntries(Object.entries(values).map(([property, value]) => [property, text(value)]))
/**
 * Marks every value by itself, so none handed in may end in `!`, or the mark would be written
 * twice.
 */
const important = (values: Style) => Object.fromEntries(Object.entries(values).map(([property, value]) => [property, `${text(value)} !important`]))

/**
 * The order of the table becomes the order of the rules. Objects keep it for names like these, but
 * would move a bare whole number such as `12` to the front.
 */
const classes = (table: Record<string, Style>): Rule[] => Object.entries(table).map(([name, values]) => [name, style(values)])
/** Classes that set one property (or several to the same value). */
function each(properties: string, table: Record<string, Value>): Rule[] {
  // With `padding-left padding-right` and `{ 'px-2': 20 }`, the class `px-2` sets both sides to
  // 20rpx.
  return Object.entries(table).map(([name, value]) => [name, style(Object.fromEntries(properties.split(' ').map(property => [property, value])))])
}
/**
 * Both ends belong to the range: 1 to 12 makes 12 - 1 + 1 = 12 rules, from the lowest number up,
 * so the higher one wins on an element that has two.
 */
function steps(from: number, to: number, make: (n: number) => [string, Style]): Rule[] {
  return Array.from({ length: to - from + 1 }, (_, i) => make(from + i)).map(([name, values]) => [name, style(values)])
}

/** A number that is a share of the parent on web pages, and as many pixels on natively drawn ones. */
function share(name: string, property: string, size: number): Rule {
  // `:where` adds no weight to the selector, so both variants weigh the same and the later one
  // wins; sort 1 puts the pixels after the percentage. `w-50` is thus 50% on a web page and 50px
  // within `[data-kind=native]`.
  return [name, [
    [[property, `${size}%`]],
    [[property, `${size}px`], [symbols.selector, (selector: string) => `:where([data-kind=native]) ${selector}`], [symbols.sort, 1]],
  ]]
}
/** The same class, but for a state or a part of the element. */
const on = (suffix: string, name: string, values: Style): Rule => [name, [[...Object.entries(style(values)), [symbols.selector, (selector: string) => selector + suffix]]]]

/**
 * A twelfth of the 750rpx that the screen is wide. Heights use the same step, so `he-2` is 125rpx.
 */
const column = 62.5

// ---- spacing

const sizes = { '': 5, '-0': 0, '-1': 10, '-1-5': 15, '-2': 20, '-2-5': 25, '-3': 30, '-4': 40, '-5': 50 }
/**
 * The keys follow the letter `m` or `p`, the values end the CSS property. Their order ranks the
 * families: the whole box, then an axis, then a single side, so `mt-0` beats `my-2` however an
 * element lists them.
 */
const sides = { '': [''], 'y': ['-top', '-bottom'], 'x': ['-left', '-right'], 't': ['-top'], 'b': ['-bottom'], 'l': ['-left'], 'r': ['-right'] }

/** `exceptions` changes, adds or (null) drops members of the regular scale. */
function spacing(letter: string, property: string, exceptions: Record<string, Value | null>): Rule[] {
  return Object.entries(sides).flatMap(([side, ends]) => {
    const family = letter + side
    const members: Record<string, Value | null> = {}
    // The regular scale comes first: for `mt` that is `mt` 5, `mt-0` 0, `mt-1` 10 and so on.
    for (const [suffix, size] of Object.entries(sizes))
      members[family + suffix] = size
    // An overwritten member keeps its place, a new one goes to the end of its family: `ml-1`
    // becomes `10rpx!` where it stood, while `mb-15` follows `mb-5`.
    for (const [name, size] of Object.entries(exceptions)) {
      // The name up to its first hyphen is the family: `mb-1-5` belongs to `mb` alone. Without
      // this test each exception would be added once for every side.
      if (name.replace(/-.*/, '') === family)
        members[name] = size
    }
    // Dropped members go only after the merge. The comparison is with null, not for truth, because
    // a size of 0 must stay.
    const present = Object.entries(members).filter((member): member is [string, Value] => member[1] !== null)
    // For `mx` the ends give `margin-left margin-right`; the empty end of the plain family gives
    // `margin` itself.
    return each(ends.map(end => property + end).join(' '), Object.fromEntries(present))
  })
}

// ---- colours

/** `1D2129` is that colour; `1D212908` the same at 0.8 of its strength. */
function coded(prefix: string, property: string, codes: string): Rule[] {
  // Line breaks part the codes as well, so a long list may wrap. A blank at either end would yield
  // an empty code, which the pattern below refuses.
  return codes.split(/\s+/).map((code) => {
    // Six characters of colour, then perhaps 0 and a digit of strength, then perhaps the mark.
    // Another shape matches nothing, and taking the null apart throws while the module loads.
    const [, colour, strength, mark] = code.match(/^(\w{6})(0\d)?(!?)$/)!
    // A tenth of 255 is 25.5: `08` gives 204, hex `cc`, and `06` gives 153, hex `99`. Padding
    // keeps two digits for results below 16.
    const alpha = strength ? Math.round(Number(strength) * 25.5).toString(16).padStart(2, '0') : ''
    // Only the mark leaves the name: `1D212908!` becomes `text-1D212908` with `#1D2129cc
    // !important`. Upper and lower case stay, so a template must write `bg-E5F7Fe` just like that.
    return [`${prefix}-${code.replace('!', '')}`, style({ [property]: `#${colour}${alpha}${mark}` })]
  })
}

/**
 * The users below pick a colour by its place, and all three are strings: a swapped pair would
 * still compile.
 */
type Colours = [plain: string, darkerText: string, darkerGround: string]
/**
 * The order counts here too: an element with `text-danger` and `text-dark` becomes dark.
 */
const meanings: Record<string, Colours> = {
  primary: ['#007bff', '#0056b3', '#0062cc'],
  secondary: ['#6c757d', '#494f54', '#545b62'],
  success: ['#28a745', '#19692c', '#1e7e34'],
  info: ['#17a2b8', '#0f6674', '#117a8b'],
  warning: ['#ffc107', '#ba8b00', '#d39e00'],
  danger: ['#dc3545', '#a71d2a', '#bd2130'],
  light: ['#f8f9fa', '#cbd3da', '#dae0e5'],
  dark: ['#343a40', '#121416', '#1d2124'],
}
/**
 * The rules come out grouped by meaning: all that `make` returns for `primary`, then all for
 * `secondary`.
 */
const meaning = (make: (name: string, colours: Colours) => Rule[]) => Object.entries(meanings).flatMap(([name, colours]) => make(name, colours))

/**
 * `text-f90` takes this colour too, whatever its name suggests.
 */
const theme = '#15DDC5'
const grey = '#dee2e6'
/**
 * `view` and `text` get this at the very start of the list, so any later class for size or colour
 * overrides it.
 */
const body = { 'font-size': 28, 'color': '#0E151D' }
/**
 * The dots need all three: text that cannot wrap, a clipped overflow and the ellipsis.
 * `overflow-hidden` spreads this record, so it keeps text on one line as well.
 */
const oneLine = { 'overflow': 'hidden', 'text-overflow': 'ellipsis', 'white-space': 'nowrap' }
/**
 * `corners('top-left')` gives `border-top-left-radius` the number 8, which `style` makes 8rpx.
 */
const corners = (...names: string[]) => Object.fromEntries(names.map(name => [`border-${name}-radius`, 8]))
/**
 * Stretches an element over its positioned ancestor once `position: absolute` joins it, as in
 * `flex-absolute`.
 */
const fill = { top: '0', right: '0', bottom: '0', left: '0' }

/**
 * Moving an entry can change how pages look. `flex-1-w-0` sets a width of 20rpx but stands before
 * the `w-` classes, so `w-50` beside it wins with 50%. Among marked values the place decides
 * again: `flex-column` follows `flex`, and the two together make a column. A plain class near the
 * end, such as `nan-color`, beats the plain text colours above it but not a marked one like
 * `text-white`. Before you add or drop a `!`, look at the classes that set the same property.
 */
export const utilities: Rule[] = [
  ...classes({
    'view': body,
    'text': body,
    'page-view': { 'flex': '1', 'min-height': '100%' },
    'page-view-h100': { flex: '1', height: '100%' },
    'tabbar-padding-b': { 'padding-bottom': '130rpx!' },
  }),
  ...each('opacity', { opacity_6: '0.6', opacity_3: '0.3', opacity_0: '0' }),

  // twelve columns
  ...classes({ row: { 'display': 'flex', 'flex-flow': 'row wrap', 'margin-left': -20, 'margin-right': -20 } }),
  ...steps(1, 12, n => [`col-${n}`, { 'position': 'relative', 'width': n * column, 'padding-left': 20, 'padding-right': 20 }]),
  ...each('width', { 'col18': 9, 'col-1-5': 80.5, 'col-0-5': 75.5 }),
  ...steps(1, 12, n => [`he-${n}`, { height: n * column }]),
  ...each('height', { 'he-13': 875, 'he-14': 1000, 'he-15': 1125, 'he-12-5': 820, 'he-2-2': 145, 'he-1-5': 80, 'he-0-5': 30 }),
  share('he-100', 'height', 100),
  ...each('background-color', { 'bc-f': '#FFFFFF', 'bc-b': '#000000', 'bc-z': '#ff9900' }),
  ...steps(0, 12, n => [`col-offset-${n}`, { 'margin-left': n * column }]),

  // flex: `display` stays unmarked, or nothing could hide such an element any more
  ...Object.entries({ 'flex': 'row', 'flex-row': 'row', 'flex-column': 'column', 'flex-row-reverse': 'row-reverse', 'flex-column-reverse': 'column-reverse' })
    .map(([name, direction]): Rule => [name, { 'display': 'flex', 'flex-direction': `${direction} !important` }]),
  ...each('flex-wrap', { 'flex-wrap': 'wrap!', 'flex-nowrap': 'nowrap!' }),
  ...each('justify-content', { 'justify-start': 'flex-start!', 'justify-end': 'flex-end!', 'justify-between': 'space-between!', 'space-around': 'space-around!', 'justify-center': 'center!' }),
  ...each('align-items', { 'align-center': 'center!', 'align-stretch': 'stretch!', 'align-start': 'flex-start!', 'align-end': 'flex-end!' }),
  // A long name must not push its neighbours out, hence the least width.
  ...steps(1, 5, n => [`flex-${n}`, { 'flex': `${n}!`, 'min-width': '0' }]),
  ...classes({
    'flex-1-w-0': { 'flex': '1!', 'width': 20, 'min-width': '0' },
    'flex-1-h-0': { 'flex': '1!', 'height': '0!', 'min-height': '0' },
    'container': { 'padding-left': 20, 'padding-right': 20 },
  }),

  ...spacing('m', 'margin', {
    'm': null,
    'm-0': null,
    'm-2-5': 26,
    'mb-1-5': null,
    'mb-15': 15,
    'mr-0-1': 2,
    'ml': '5rpx!',
    'ml-0': '0!',
    'ml-1': '10rpx!',
    'mr-0': '0!',
  }),
  ...[10, 20, 30, 40, 49, 50, 60, 70, 80, 90, 100].map(n => share(`w-${n}`, 'width', n)),
  ...spacing('p', 'padding', { 'p-0-6': 6, 'px-10': 100, 'pt-0': '0!' }),

  // type
  ...each('font-size', {
    'font-0': '0!',
    'font-smaller': 15,
    'font-small': '20rpx!',
    'font-sm-s': '22rpx!',
    'font-sm': 24,
    'font-s': '27rpx!',
    'font': 30,
    'font-m': 32,
    'font-md': 35,
    'font-lg': 40,
    'font-xl': 45,
    'font-xxl': 50,
    'font-xxxl': 55,
    'font-xxxxl': 60,
    'font-xxxxxl': 65,
    'font-10': '10px',
    'font-12': '12px',
    'font-14': '14px',
    'font-16': '16px',
    'font-18': '18px',
  }),
  ...[80, 60, 45, 32, 30, 28].map((size, i): Rule => [`h${i + 1}`, style({ 'font-size': size, 'line-height': '1.8' })]),
  ...classes({
    'tips-text': { 'font-size': 27, 'line-height': 40, 'color': '#b2b2b2' },
    'text-through': { 'text-decoration': 'line-through' },
  }),
  ...each('text-align', { 'text-left': 'left', 'text-right': 'right', 'text-center': 'center!' }),
  ...classes({ 'text-ellipsis': oneLine }),
  ...each('font-weight', { 'font-weight-lighter': '100', 'font-weight-light': '300', 'font-weight-300': '300', 'font-weight-normal': '400', 'font-weight-500': '500', 'font-weight-600': '600', 'font-weight-bold': '700', 'font-weight-bolder': 'bold!' }),
  ...classes({ 'font-italic': { 'font-style': 'italic' } }),

  // colours of text
  ...meaning((name, [colour, darker]) => each('color', { [`text-${name}`]: colour, [`text-hover-${name}`]: darker })),
  ...each('color', {
    'text-f90': `${theme}!`,
    'text-white': '#ffffff!',
    'text-body': '#212529',
    'text-body-title': '#29241d',
    'text-muted': '#6c757d',
    'text-grey': '#4E5969',
    'text-dark-grey': '#1C2438',
    'text-text-color': '#333333',
    'text-666': '#666666',
    'text-999': '#999999',
    'text-b2b2': '#b2b2b2',
    'text-tips': '#7c8185',
    'text-tips-2': '#777573',
    'text-success-2': '#00b752',
    'text-light-muted': '#A9A5A0',
    'text-light-black': '#00000080',
    'text-light-white': '#ffffff80',
  }),
  ...coded('text', 'color', `cdcdcd 2c3e50 70c79f f40002 1D2129! 1D212908! 1C2438 333333 4E5969 8E9095 0FAB98 B4B4B4 86909C
    000000 00000008 00C3C1 19B8A6 4DD5B1 6A6A6A 5C5E66! 1A1A1A 576b95 FF867C 040814 18317A FF5385 608FFC 15AF8A 8A9393
    FF7480 F52F3E 6C97FE D36ADD 1FDFC8 00FFE0 00D0B5 FFFFFF08 F5EE85 146E6F FD8606 FFDAC5 492E18`),

  // colours of the ground
  ...meaning((name, [colour, , darker]) => [
    ...each('background-color', { [`bg-${name}`]: colour }),
    on(name === 'primary' || name === 'secondary' ? ':hover' : '', `bg-hover-${name}`, { 'background-color': darker }),
  ]),
  ...each('background-color', {
    'bg-main': `${theme}!`,
    'bg-white': '#ffffff',
    'bg-transparent': '#00000000',
    'bg-2550': '#ffffff00',
    'bg-image': '#F5F5F5',
    'bg-grey': '#f2f1f6',
    'bg-panel': '#f1f1f1',
    'bg-dark-grey': '#1C2438',
    'bc-9': '#999999',
  }),
  ...coded('bg', 'background-color', `F8F8F8 FFFFFF FFFFFF02 FFFFFF06 F1F1F1! F2F2F5! F2F3F5! F3F3F3! F4F5F7! F6F6F6 F6F7F9 FAFAFA
    4E5969 86909C FFE5EE! E5E9FF E5E6EB E5F7Fe! 09BBB6! C6FF6D! FFECF0! E7EEFF! FFF4F7! F9FAFF! 000000 00000006 FF95B402
    FF95B406 608FFC02 608FFC06 FDF106! FAFAFC! 00D0B5! EBEBEB! F0F7FF!`),

  // borders
  ...classes({
    'border': { 'border-width': '1rpx!', 'border-style': 'solid', 'border-color': `${grey}!` },
    'border-top': { 'border-top': `1rpx solid ${grey}!` },
    'border-right': { 'border-right': `1rpx solid ${grey}` },
    'border-bottom': { 'border-bottom': '1px solid #e6e2db!' },
    'border-left': { 'border-left': `1rpx solid ${grey}` },
    'border-0': { 'border-width': '0!' },
  }),
  ...['top', 'right', 'bottom', 'left'].map((side): Rule => [`border-${side}-0`, important({ [`border-${side}-width`]: '0' })]),
  ...each('border-width', { 'border-width-0-2': '2rpx!', 'border-width-0-5': '5rpx!', 'border-width-0-6': '6rpx!', 'border-width-0-8': '8rpx!', 'border-width-1': '10rpx!', 'border-width-1-5': '15rpx!' }),
  ...classes({
    'border-top-dashed': { 'border-top-style': 'dashed!' },
    'kiss': { 'border-bottom': '1rpx solid #999999' },
    'vertical-spacing': { 'align-self': 'stretch', 'margin-left': 15, 'margin-right': 15, 'border-left': '1rpx solid #6c757d' },
  }),
  ...meaning((name, [colour]) => each('border-color', { [`border-${name}`]: name === 'primary' || name === 'danger' ? `${colour}!` : colour })),
  ...each('border-color', { 'border-main': `${theme}!`, 'border-white': '#FFFFFF!', 'border-light-secondary': '#E9E8E5' }),
  ...coded('border', 'border-color', 'f0f0f0! f2f3f5! cccccc! 86909C! 4E5969! E5E6EB! E3E3E6! FFFFFF06!'),

  // corners
  ...classes({
    'rounded-sm': { 'border-radius': 4 },
    'rounded': { 'border-radius': 10, 'overflow': 'hidden!' },
    'rounded-md': { 'border-radius': 15 },
    'rounded-lg': { 'border-radius': 20 },
    'rounded-30': { 'border-radius': 30 },
    'rounded-top': corners('top-left', 'top-right'),
    'rounded-right': corners('top-right', 'bottom-right'),
    'rounded-bottom': corners('bottom-right', 'bottom-left'),
    'rounded-left': corners('top-left', 'bottom-left'),
    'rounded-circle': { 'border-radius': 100 },
    'rounded-0': { 'border-radius': '0' },
  }),
  share('rounded-100', 'border-radius', 100),

  // the mark of a field that must be filled
  on('::before', 'IsSpot', {
    'content': '"*"',
    'display': 'inline-block',
    'width': '10px',
    'height': '10px',
    'padding-top': '0.5px',
    'margin-right': 10,
    'font-size': '15px',
    'font-weight': 'bold',
    'line-height': '1',
    'color': '#fc3162',
    'text-align': 'center',
    'border-radius': '50px',
  }),

  // places
  ...classes({ 'overflow-hidden': { ...oneLine, flex: '1' } }),
  ...each('position', { 'position-absolute': 'absolute!', 'position-fixed': 'fixed!', 'position-sticky': 'sticky!' }),
  ...classes({
    'fixed-top': { 'position': 'fixed', 'top': '0', 'right': '0', 'left': '0', 'z-index': '1030' },
    'fixed-bottom': { 'position': 'fixed', 'right': '0', 'bottom': '0', 'left': '0', 'z-index': '1030' },
    'top-0': { top: '0' },
    'left-0': { left: '0' },
    'right-0': { right: '0' },
    'bottom-0': { bottom: '0' },
    'flex-absolute': { position: 'absolute!', ...fill },
  }),
  ...each('box-shadow', {
    'shadow-sm': '0 0 5rpx 0 rgb(0 0 0 / 10%)',
    'shadow': '0 2rpx 12rpx rgb(0 0 0 / 15%)',
    'shadow-lg': '0 40rpx 100rpx 0 rgb(0 0 0 / 17.5%)',
  }),
  ...[25, 30, 35, 40, 45, 50, 55, 60, 80].map((size): Rule => [`line-${size}`, important({ 'line-height': size })]),

  // chips
  ...classes({
    'el-tag': {
      'padding': '3rpx 10rpx',
      'font-size': 25,
      'line-height': 30,
      'color': '#F1CE61',
      'background-color': '#fff5e6',
      'border': '1px solid #ffebcc',
      'border-radius': 8,
    },
    'el-tag--success': { 'color': '#67c23a!', 'background-color': '#f0f9eb!', 'border-color': '#e1f3d8!' },
    'el-tag--error': { 'color': '#ffffff!', 'background-color': '#dc3545!', 'border-color': '#fa3c4f!' },
    'tabBar_padding_bottom': { 'padding-bottom': 120 },
  }),

  // man and woman
  ...each('color', { 'nan-color': '#1296db', 'nv-color': '#ff4d94' }),
  ...each('background-color', { 'nan-bg-color': '#E5E9FF', 'nv-bg-color': '#FFE5EE' }),
]
