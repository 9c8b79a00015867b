import { hexOnWhite, isAtLeast, posterRequest } from '#/services/mall/sharePoster';

test.each([
  ['23.1', '23.01.1001', false],
  ['24.11.2501', '23.01.1001', true],
  ['23.01.1001', '23.1.1001.0', true],
  ['9.2', '10.1', false],
])('version %s reaches %s: %p', (version, lowest, reached) => {
  expect(isAtLeast(version, lowest)).toBe(reached);
});

test.each([
  ['rgba(0,0,0,0.5)', '7f7f7f'],
  ['rgb(255, 0, 0)', 'ff0000'],
  ['rgba(1,2,3,1)', '010203'],
])('%s is %s on white', (color, hex) => {
  expect(hexOnWhite(color)).toBe(hex);
});

test('the poster takes the code and the name of the branch', () => {
  const watermark_details = [
    { image_watermark: true, x: 1 },
    { content: '门店', font_color: 'rgb(0,0,0)', y: 2 },
  ];
  const poster = { image_url: 'p', image_width: 750, image_height: 1334, watermark_details };
  expect(posterRequest(poster, 'https://code', '南京路店')).toEqual({
    ...poster,
    mode: 'PAD',
    watermark_details: [
      { image_watermark: true, x: 1, watermark_url: 'https://code' },
      { content: '南京路店', font_color: '000000', y: 2 },
    ],
  });
});
