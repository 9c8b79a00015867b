import { createElement } from 'react';

const escaped = (text: string): string =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('"', '&quot;');

/** One tile of the pattern: the text near the top right and near the bottom left, slanting upwards. */
const tileOf = (text: string): string => `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">
<g transform="rotate(-16 100 100)" font-family="sans-serif" font-size="16" fill="rgb(156,162,169)" opacity="0.2">
<text x="190" y="50" text-anchor="end" dominant-baseline="hanging">${escaped(text)}</text>
<text x="10" y="150" dominant-baseline="text-after-edge">${escaped(text)}</text>
</g></svg>`;

/** Brackets and apostrophes would end the address in a style sheet. */
const address = (svg: string): string =>
  `data:image/svg+xml,${encodeURIComponent(svg).replace(/[()']/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`)}`;

/** The browser repeats the tile by itself. */
export const WaterMarkSheet = ({ text }: { text: string }) =>
  createElement('div', {
    style: { height: '100%', backgroundImage: `url(${address(tileOf(text))})` },
  });
