/**
 * The pictures of the icon font, at consecutive code points from U+E601 in this order. New ones go to the end:
 * draw `assets/icons/<name>.svg` on a grid of 24 units and run `npm run iconfont`.
 */
export const glyphs = [
  'edit',
  'select',
  'trash',
  'store',
  'scan',
  'search',
  'unselect',
  'tip',
  'message',
  'filter',
  'delete',
  'cart',
  'back',
  'label',
  'pie',
  'feet',
  'warning',
  'order',
  'ring',
  'flag',
  'statistic',
  'pencil',
  'smile',
  'line',
  'star',
  'arrow-right',
  'arrow-down',
  'arrow-up',
  'arrow-left',
  'sort-down',
  'sort-up',
  'close',
  'close-square',
  'plus',
  'plus-circle',
  'minus',
  'check',
  'ellipsis',
  'menu',
  'refresh',
  'camera',
  'play',
  'link',
  'printer',
] as const;

export type GlyphName = (typeof glyphs)[number];

export const codePoint = (name: GlyphName): number => 0xe601 + glyphs.indexOf(name);
