import { scaleFont, scaleSize } from '#/components/theme/sizeScale';

export const primary_color = '#4C9673';
/** Small texts on light green. */
export const dark_primary_color = '#2E7254';
export const error_color = '#F95E5A';
export const warning_color = '#FA8B1E';
export const info_color = '#3E9ADB';

export const dark_color = '#333';
export const grey_color = '#666';
export const light_color = '#999';
export const lighter_color = '#ccc';
/** The colour of a disabled button. Its white label stays legible. */
export const disabled_color = '#999';
export const background_color = '#f3f3f3';

export const font_color_dark = '#333';
export const font_color_grey = '#666';
export const font_color_light = '#999';
export const font_color_lighter = '#999';

export const vertical_line_color = '#eee';
export const button_border_color = '#bbb';
export const bottom_border_color = '#ddd';

export const font_size_h1 = scaleFont(32);
export const font_size_h2 = scaleFont(30);
export const font_size_h3 = scaleFont(28);
export const font_size_h4 = scaleFont(26);
export const font_size = scaleFont(24);
export const font_size_sm = scaleFont(22);

/** The side inset of pages, cards and rows. */
export const whitespace_lg = scaleSize(30);
/** The free space at the sides of a screen. @public */
export const winblank = whitespace_lg;
/** The standard gap. */
export const whitespace = scaleSize(20);
export const whitespace_sm = scaleSize(12);
export const whitespace_xs = scaleSize(10);

export const border_radius = scaleSize(8);

/** The placeholder of goods searches. It is not translated. @public */
export const placeholder_text = '输入商品名称、代码、条码、助记码查询';
