import { photosFor, photosOf, storePhotos, withPhotosOf } from '#/documents/photos';
import { openBackOffice } from '#test/tradeOffice';

jest.mock('#/services/http/filePart', () => ({ filePart: async () => new Blob(['x'], { type: 'image/jpeg' }) }));

const KIND = 'adjustment_order_image';
const SHOP = 11;
const photo = (itemNum: number, name: string) => ({
  id: name,
  url: `file:${name}`,
  itemNum,
  deleted: false,
  local: { name, mime: 'image/jpeg' },
});

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

test.each([
  ['the removal fails', { path: 'systemImage/remove', drop: 'request' as const }],
  ['the reply of the upload is lost', { path: 'systemImageUploads', drop: 'reply' as const }],
  ['the upload is lost', { path: 'systemImageUploads', drop: 'request' as const }],
])('each picture arrives once when %s', async (name, fault) => {
  const { world, faults } = openBackOffice();
  const stored = { systemImageId: 7, systemImageUrl: 'old', kind: KIND, refBill: name, itemNum: 1 };
  world.pictures.push(stored);
  const removed = { id: 7, url: 'old', itemNum: 1, deleted: true };
  const photos = [removed, photo(1, 'a'), photo(1, 'b'), photo(2, 'c')];
  faults.push({ ...fault, times: 1 });
  expect(await storePhotos(KIND, name, photos, SHOP)).toBe(false);
  expect(await storePhotos(KIND, name, photos, SHOP)).toBe(true);
  expect(await storePhotos(KIND, name, photos, SHOP)).toBe(true);
  const left = world.pictures.filter(({ refBill }) => refBill === name);
  expect(left.map(({ itemNum }) => itemNum).sort()).toEqual([1, 1, 2]);
});

test.each(['replied', 'unanswered'])('a picture that is removed after it was stored is deleted: %s', async (bill) => {
  const { world, faults } = openBackOffice();
  const photos = [`kept ${bill}`, `dropped ${bill}`].map((name) => photo(1, name));
  const all = [...photos, photo(2, `of a removed line ${bill}`)];
  if (bill === 'unanswered') faults.push({ path: 'systemImageUploads', drop: 'reply', times: 2 });
  await storePhotos(KIND, bill, all, SHOP);
  const left = photosFor(withPhotosOf(all, 1, [photos[0]!]), [{ itemNum: 1 }]);
  expect(photosOf(left, 1)).toEqual([photos[0]]);
  expect([await storePhotos(KIND, bill, left, SHOP), await storePhotos(KIND, bill, left, SHOP)]).toEqual([true, true]);
  expect(world.pictures.filter(({ refBill }) => refBill === bill)).toHaveLength(1);
});

test('pictures chosen in place of one whose reply was lost arrive, too', async () => {
  const { world, faults } = openBackOffice();
  const store = (name: string) => storePhotos(KIND, 'replaced', [photo(1, name)], SHOP);
  faults.push({ path: 'systemImageUploads', drop: 'reply', times: 1 });
  expect(await store('a')).toBe(false);
  faults.push({ path: 'systemImageUploads', drop: 'request', times: 1 });
  expect(await store('b')).toBe(false);
  expect(await store('b')).toBe(true);
  expect(world.pictures.filter(({ refBill }) => refBill === 'replaced')).toHaveLength(2);
});
