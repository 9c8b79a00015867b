/** The window for which screens are designed, in points. A design unit is half a point there. */
const BASE = { width: 375, height: 667 };

/** Returns the scale factor relative to the base window. Narrow phones are not scaled down. */
export function scaleFactor({ width, height }: { width: number; height: number }): number {
  const [short, long] = width > height ? [Math.floor(height), Math.floor(width)] : [width, height];
  return short > BASE.width ? Math.min(long / BASE.height, short / BASE.width) : 1;
}

/** Converts design units to points. Halves are rounded up, towards positive infinity. */
export const toPoints = (designUnits: number, factor: number): number => Math.round((designUnits * factor) / 2);
