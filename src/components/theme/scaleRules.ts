/** The window for which screens are designed, in points. A design unit is half a point there. */
const BASE = { width: 375, height: 667 };

/** How much larger than the base window things are drawn. Narrow phones are never scaled down. */
export function scaleFactor({ width, height }: { width: number; height: number }): number {
  const [short, long] = width > height ? [Math.floor(height), Math.floor(width)] : [width, height];
  return short > BASE.width ? Math.min(long / BASE.height, short / BASE.width) : 1;
}

/** Halves go up, towards positive infinity. */
export const toPoints = (designUnits: number, factor: number): number => Math.round((designUnits * factor) / 2);
