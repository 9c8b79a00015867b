export interface Size {
  width: number;
  height: number;
}

/** Longest side of a picture that is sent, in pixels. */
const LONGEST = 1080;

/** The size that a picture is brought to; small ones stay as they are. */
export function fitting({ width, height }: Size): Size {
  const scale = Math.min(1, LONGEST / Math.max(width, height));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

/** The largest part in the middle of a picture that has the wanted proportions. */
export function middle({ width, height }: Size, wanted: Size) {
  const scale = Math.min(width / wanted.width, height / wanted.height);
  const part = { width: Math.round(wanted.width * scale), height: Math.round(wanted.height * scale) };
  return {
    ...part,
    originX: Math.floor((width - part.width) / 2),
    originY: Math.floor((height - part.height) / 2),
  };
}
