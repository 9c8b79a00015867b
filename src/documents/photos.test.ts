import { storePhotos } from '#/documents/photos';
import { updateImages } from '#/services/documents/images';

jest.mock('#/services/documents/images', () => ({ updateImages: jest.fn() }));

test('photos that have arrived are not sent again with those that have not', async () => {
  const send = jest.mocked(updateImages).mockImplementation(async (_, __, ___, extra) => extra?.itemNum !== 2);
  const photos = [1, 2].map((itemNum) => ({ id: itemNum, url: `file:${itemNum}`, itemNum, deleted: false }));
  expect(await storePhotos('adjustment_order_image', 'AD1', photos)).toBe(false);
  send.mockClear().mockResolvedValue(true);
  expect(await storePhotos('adjustment_order_image', 'AD1', photos)).toBe(true);
  expect(send.mock.calls.map(([, , images]) => images)).toEqual([[photos[1]]]);
});
