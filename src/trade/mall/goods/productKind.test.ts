import { confirm } from '#/components/overlay/ask';
import { markSent, newVariant, openProduct, type ProductDraft, productBody } from '#/trade/mall/goods/productDraft';
import { type EditedProduct, libraryProduct, savedProduct } from '#/trade/mall/goods/productKind';
import type { ZorvaneProduct } from '#/trade/mall/goods/zorvaneProduct';
import type { CatalogueMode } from '#/trade/mall/goods/zorvaneProductService';
import { newBlock, type PosterBlock } from '#/trade/mall/poster/poster';

jest.mock('#/components/overlay/ask', () => ({
  ...jest.requireActual('#/components/overlay/ask'),
  confirm: jest.fn(),
}));

const first: ZorvaneProduct = {
  id: 1,
  name: '苹果',
  groups: [{ id: 2, name: '水果' }],
  images: [{ url: 'https://a.example/1.jpg' }],
  variants: [
    { id: 3, name: '份', std_price: 5, weight: 1, sold_amount: 0 },
    { id: 4, name: '箱', std_price: 40, weight: 9, sold_amount: 0 },
  ],
  param: {},
};
const begun = openProduct(first, []);
const bag = { ...newVariant(begun.variants), name: '袋', std_price: 12 };
const box = { ...newVariant([...begun.variants, bag]), name: '盒', std_price: 20 };
const block: PosterBlock = { ...newBlock('text'), content: '脆甜' } as PosterBlock;
const [portion, crate] = begun.variants;
const typed: Partial<ProductDraft>[] = [
  {},
  { variants: [{ ...portion!, std_price: 6 }, crate!] },
  { variants: [portion!, crate!, bag], poster: [block] },
  { variants: [{ ...portion!, std_price: 6 }, crate!, { ...bag, name: '礼袋' }, box], name: '红苹果' },
];

/** What the mall stores for a product. Buyers take one of each variant before the product is read again. */
function stored(draft: ProductDraft): ZorvaneProduct {
  const { id, name, groups, images, param, detail, app_detail, variants } = productBody(
    draft,
    undefined,
  ) as ZorvaneProduct;
  const sold = variants.map(({ new_variant: _, ...each }) => ({
    ...each,
    id: each.id ?? 100 + each.std_price!,
    sold_amount: (each.sold_amount ?? 0) + 1,
  }));
  return { id, name, groups, images, param, detail, app_detail, variants: sold };
}
const saidOf = ({ name, detail, variants }: ZorvaneProduct) => [
  name,
  detail || '',
  ...variants.map((each) => `${each.name} ${each.std_price}`),
];

test('who edits a product alone is asked nothing and gets what was typed last, whichever replies are lost', async () => {
  let now = first;
  const kind = { ...libraryProduct({ oldProduct: true } as CatalogueMode), read: async () => now };
  const check = savedProduct(kind, []).checks.at(-1)!;
  const tries = typed.flatMap((mine) => [true, false].map((arrives) => ({ mine, arrives })));
  for (const one of tries)
    for (const other of tries)
      for (const last of typed) {
        const opened = openProduct(first, []);
        now = first;
        for (const { mine, arrives } of [one, other, { mine: last, arrives: true }]) {
          const held = { ...opened, ...mine };
          const record = { ...held, variants: markSent(held.variants) };
          const verdict = (await check({ record, opened }, { audit: false })) as { doc: EditedProduct };
          if (arrives) now = stored(verdict.doc.record);
        }
        expect([one, other, saidOf(now)]).toEqual([one, other, saidOf(stored({ ...opened, ...last }))]);
      }
  expect(confirm).not.toHaveBeenCalled();
});
