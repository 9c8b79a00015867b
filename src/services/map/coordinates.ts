/** Degrees. */
export interface Point {
  lng: number;
  lat: number;
}

/** Returns a point as the map's services write it, longitude first. */
export const writePoint = ({ lng, lat }: Point): string => `${lng},${lat}`;

export function readPoint(text: unknown): Point | undefined {
  const [lng, lat] = typeof text === 'string' ? text.split(',').map(Number) : [];
  return lng && lat ? { lng, lat } : undefined;
}

const AXIS = 6378245;
const ECCENTRICITY = 0.006693421622965943;
const { PI, sin, cos, sqrt, abs } = Math;

const waves = (value: number) => (sin(6 * value * PI) + sin(2 * value * PI)) * 20;

const offsetLat = (x: number, y: number) =>
  -100 +
  2 * x +
  3 * y +
  0.2 * y * y +
  0.1 * x * y +
  0.2 * sqrt(abs(x)) +
  ((waves(x) + 20 * sin(y * PI) + 40 * sin((y / 3) * PI) + 160 * sin((y / 12) * PI) + 320 * sin((y / 30) * PI)) * 2) /
    3;

const offsetLng = (x: number, y: number) =>
  300 +
  x +
  2 * y +
  0.1 * x * x +
  0.1 * x * y +
  0.1 * sqrt(abs(x)) +
  ((waves(x) + 20 * sin(x * PI) + 40 * sin((x / 3) * PI) + 150 * sin((x / 12) * PI) + 300 * sin((x / 30) * PI)) * 2) /
    3;

/**
 * Converts a place from the coordinates of devices (WGS-84) to those of Chinese maps (GCJ-02). Places outside China
 * stay unchanged.
 */
export function handleWgs84ToGcj02({ lng, lat }: Point): Point {
  if (lng < 72.004 || lng > 137.8347 || lat < 0.8293 || lat > 55.8271) return { lng, lat };
  const [x, y] = [lng - 105, lat - 35];
  const angle = (lat / 180) * PI;
  const magic = 1 - ECCENTRICITY * sin(angle) ** 2;
  return {
    lng: lng + (offsetLng(x, y) * 180) / ((AXIS / sqrt(magic)) * cos(angle) * PI),
    lat: lat + (offsetLat(x, y) * 180) / (((AXIS * (1 - ECCENTRICITY)) / (magic * sqrt(magic))) * PI),
  };
}
