export interface Size {
  width: number;
  height: number;
}

/** The longest side of an uploaded picture, in pixels. */
const LONGEST = 1080;

/** Returns the reduced size of a picture. Small ones keep theirs. */
export function fitting({ width, height }: Size): Size {
  const scale = Math.min(1, LONGEST / Math.max(width, height));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

/** Returns the largest centred part of a picture with the wanted proportions. */
export function middle({ width, height }: Size, wanted: Size) {
  const scale = Math.min(width / wanted.width, height / wanted.height);
  const part = { width: Math.round(wanted.width * scale), height: Math.round(wanted.height * scale) };
  return {
    ...part,
    originX: Math.floor((width - part.width) / 2),
    originY: Math.floor((height - part.height) / 2),
  };
}
