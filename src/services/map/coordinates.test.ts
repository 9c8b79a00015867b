import { handleWgs84ToGcj02, readPoint, writePoint } from '#/services/map/coordinates';

test('a place in China moves by some hundred metres, one elsewhere stays', () => {
  const { lng, lat } = handleWgs84ToGcj02({ lng: 116.397, lat: 39.908 });
  expect([lng, lat]).toEqual([expect.closeTo(116.40324, 4), expect.closeTo(39.9094, 4)]);
  expect(handleWgs84ToGcj02({ lng: 2.35, lat: 48.85 })).toEqual({ lng: 2.35, lat: 48.85 });
  expect(handleWgs84ToGcj02({ lng: 72.004, lat: 40 })).not.toEqual({ lng: 72.004, lat: 40 });
});

test('points are written with the longitude first', () => {
  expect(writePoint({ lng: 120.1, lat: 30.2 })).toBe('120.1,30.2');
  expect([readPoint('120.1,30.2'), readPoint([]), readPoint('0,30')]).toEqual([
    { lng: 120.1, lat: 30.2 },
    undefined,
    undefined,
  ]);
});
