import { getAddressByCoordinates, searchAddressByKeyword, wgs84ToGcj02 } from '#/services/map/mapService';
import { answerWith, speakChinese } from '#test/wire';

beforeAll(speakChinese);

test('what is looked for arrives whole, and nothing of the user goes along', async () => {
  const requests = answerWith(() => ({ body: { status: '1', pois: [{ name: '湖滨公园' }] } }));
  expect(await searchAddressByKeyword('1# & 2#')).toEqual([{ name: '湖滨公园' }]);
  expect(new URL(requests[0]!.url, 'https://map.example').searchParams.get('keywords')).toBe('1# & 2#');
  expect(requests[0]!.headers).toEqual({});
});

test.each([
  [{ status: 503 }, '搜索地址信息失败: 503'],
  [{ body: { status: '0', info: 'INVALID_USER_KEY' } }, '搜索地址信息失败: INVALID_USER_KEY'],
])('%j is a failure', async (answer, message) => {
  answerWith(() => answer);
  await expect(searchAddressByKeyword('湖滨')).rejects.toThrow(message);
});

test('a point without an address has none, and one that the service does not convert is moved here', async () => {
  answerWith(({ url }) =>
    url.includes('regeo') ? { body: { regeocode: { formatted_address: [] } } } : { status: 500 },
  );
  expect(await getAddressByCoordinates({ lng: 1, lat: 2 })).toBe('');
  expect(await wgs84ToGcj02({ lng: 116.397, lat: 39.908 })).toEqual({
    lng: expect.closeTo(116.40324, 4),
    lat: expect.closeTo(39.9094, 4),
  });
});
