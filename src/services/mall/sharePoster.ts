import type { PosterMark, ZorvaneSystemSetting } from '#/services/mall/mallSettings';

/** Compares dotted versions part by part, so that "23.1" comes before "23.01.1001". */
export function isAtLeast(version: string, lowest: string): boolean {
  const [own, least] = [version, lowest].map((text) => text.split('.').map(Number));
  for (let place = 0; place < Math.max(own!.length, least!.length); place += 1) {
    const difference = (own![place] ?? 0) - (least![place] ?? 0);
    if (difference) return difference > 0;
  }
  return true;
}

/** Returns the colour as it looks on white: "rgba(0,0,0,0.5)" becomes "7f7f7f". */
export function hexOnWhite(color: string): string {
  const [red = 0, green = 0, blue = 0, alpha = 1] = (color.match(/[\d.]+/g) ?? []).map(Number);
  return [red, green, blue]
    .map((part) =>
      Math.floor(part * alpha + 255 * (1 - alpha))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('');
}

type Poster = NonNullable<ZorvaneSystemSetting['self_shipped_order_settings']>;

/** Returns the request that puts the code picture and the branch's name on the mall's own poster. */
export function posterRequest(poster: Poster, codeUrl: string, branchName = '') {
  const { image_url = '', image_width = 0, image_height = 0, watermark_details = [] } = poster;
  const filled = (mark: PosterMark) => ({
    ...mark,
    ...(mark.font_color && { font_color: hexOnWhite(mark.font_color) }),
    ...(mark.image_watermark && { watermark_url: codeUrl }),
    ...(mark.content && { content: branchName }),
  });
  return { image_url, image_width, image_height, mode: 'PAD', watermark_details: watermark_details.map(filled) };
}
