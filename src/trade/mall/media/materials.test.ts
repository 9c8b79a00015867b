import { type FindMaterials, galleryOfMall, libraryOfCompany, type MaterialQuery } from '#/trade/mall/media/materials';
import { materials } from '#backoffice/areas/mallRecords';
import type { BackOffice } from '#backoffice/backOffice';
import { openBackOffice } from '#test/tradeOffice';

let office: BackOffice;
let folder: Record<string, number>;
beforeEach(() => {
  office = openBackOffice();
  folder = Object.fromEntries(materials(office.world).folders.map(({ id, name }) => [name, id]));
});
const look = (find: FindMaterials, query: Partial<MaterialQuery>) => find({ page: 1, keywords: '', ...query });

describe.each([
  ['the online gallery', galleryOfMall],
  ['the company’s library', libraryOfCompany],
])('%s', (_, source) => {
  test('has folders in front, a way back once, and pages', async () => {
    const find = source();
    const top = await look(find, {});
    expect(new Set(top.slice(0, 2).map(({ name }) => name))).toEqual(new Set(['水果', '节日']));
    expect(top.filter(({ isBack }) => isBack)).toEqual([]);

    const pages = [1, 2, 3].map((page) => look(find, { folder: folder.水果, page }));
    const [first, second, third] = await Promise.all(pages);
    expect(first![0]).toMatchObject({ isBack: true, id: folder.根目录 });
    expect([first, second, third].map((page) => page!.filter(({ url }) => url).length)).toEqual([30, 30, 0]);
    expect(second!.some(({ isBack }) => isBack)).toBe(false);
  });

  test('is searched as a whole, and finds no folders', async () => {
    const { name, url } = materials(office.world).resources.at(-1)!;
    expect(await look(source(), { keywords: name, folder: folder.水果 })).toMatchObject([{ name, url }]);
    expect(await look(source(), { keywords: '节日' })).toEqual([]);
  });
});

test('the gallery is asked for once', async () => {
  const find = galleryOfMall();
  await look(find, { folder: folder.水果 });
  await look(find, { folder: folder.水果, page: 2 });
  expect(office.requests.filter(({ path }) => path.endsWith('internal.find'))).toHaveLength(1);
});
