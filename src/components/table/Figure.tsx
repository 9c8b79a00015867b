import type { CSSProperties } from 'react';
import { bottom_border_color, font_color_dark, whitespace_xs } from '#/components/theme/themeTokens';

interface Props {
  width: number;
  height: number;
  fontSize: number;
  children: string;
}

/** A cell of a table. A long one draws them by the hundred, and a plain element takes a browser a third of a `Text`. */
export const Figure = ({ width, height, fontSize, children }: Props) => (
  // biome-ignore lint/a11y/useSemanticElements: a `td` outside of a `table` has no place of its own.
  <div role="cell" style={{ ...look, width, lineHeight: `${height}px`, fontSize }}>
    {children}
  </div>
);

const look: CSSProperties = {
  boxSizing: 'border-box',
  flexShrink: 0,
  padding: `0 ${whitespace_xs}px`,
  borderRight: `1px solid ${bottom_border_color}`,
  // That of every `Text`.
  fontFamily: '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif',
  color: font_color_dark,
  textAlign: 'right',
  whiteSpace: 'pre',
};
