import {
  mergeProduct,
  newVariant,
  openProduct,
  type ProductDraft,
  productBody,
  replacesPage,
} from '#/trade/mall/goods/productDraft';
import type { ProductVariant, ZorvaneProduct } from '#/trade/mall/goods/zorvaneProduct';
import type { MallMedia } from '#/trade/mall/media/uploads';
import { newBlock, type PosterBlock, posterHtml } from '#/trade/mall/poster/poster';

const poster: PosterBlock[] = [
  { type: 'text', content: '甜 & 脆' },
  // Earlier versions stored pictures without an id.
  { type: 'img', content: [{ url: 'https://a.example/2.jpg' }] },
];
const stored: ZorvaneProduct = {
  id: 1,
  name: '苹果',
  groups: [{ id: 2, name: '水果' }],
  images: [{ url: 'https://a.example/1.jpg' }],
  variants: [
    { id: 3, name: '份', std_price: 5, weight: 1 },
    { id: 4, name: '箱', std_price: 40, weight: 9 },
  ],
  param: { self_pick_days: 2, self_pick_hours: 0, enable_weight_fee: true, package_fee: 3 },
  detail: posterHtml(poster),
  app_detail: JSON.stringify({ poster }),
};
const opened = openProduct(stored, []);

test('a record that nobody has changed is sent as it was', () => {
  const body = productBody(opened, null);
  expect(body).toMatchObject({ group_ids: [2], label_ids: [], detail: stored.detail, app_detail: stored.app_detail });
  expect(body.variants.map(({ id }) => id)).toEqual([3, 4]);
  expect(body.param).toMatchObject({
    self_pick_days: 2,
    self_pick_hours: 0,
    self_pick_time: null,
    package_fee: null,
    enable_weight_fee: false,
    express_template_id: null,
  });
});

test.each([
  ['another way to sell in advance', { self_pick_type: 'hour' as const, self_pick_hours: 5 }, [0, 5, undefined]],
  ['a moment', { self_pick_type: 'time' as const, self_pick_time: '2026-12-25 08:30' }, [0, 0, '2026-12-25 08:30:00']],
  ['none', { enable_self_pick_days: false }, [0, 0, undefined]],
])('one way to sell in advance is in force: %s', (_, change, expected) => {
  const { param } = productBody({ ...opened, param: { ...opened.param, ...change } }, undefined);
  expect([param!.self_pick_days, param!.self_pick_hours, param!.self_pick_time]).toEqual(expected);
});

test('a page that was emptied is empty afterwards; one made elsewhere stays', () => {
  expect(productBody({ ...opened, poster: [] }, null)).toMatchObject({ detail: '', app_detail: '' });
  const foreign = openProduct({ ...stored, app_detail: '' }, []);
  expect(productBody(foreign, null)).toMatchObject({ detail: stored.detail, app_detail: '' });
});

test('new variants count on from the codes that are taken', () => {
  const coded: ProductVariant[] = [{ id: 3, name: '份', spec_code: '101', std_price: 5 }];
  const first = newVariant(coded, 100);
  const second = newVariant([...coded, first], 100);
  expect([first.spec_code, second.spec_code]).toEqual(['100', '102']);
  expect(new Set([first.id, second.id]).size).toBe(2);
  expect(newVariant(coded).spec_code).toBe('');
  expect(productBody({ ...opened, variants: [first] }, null).variants[0]!.id).toBeNull();
});

describe('what others have done since it was opened stays', () => {
  const price = (draft: ProductDraft, id: number, std_price: number): ProductDraft => ({
    ...draft,
    variants: draft.variants.map((each) => (each.id === id ? { ...each, std_price } : each)),
  });
  const merged = (held: ProductDraft, now: Partial<ZorvaneProduct>) =>
    mergeProduct({ opened, held, now: openProduct({ ...stored, ...now }, []) });

  test('a name, another price and a page', () => {
    const body = productBody(
      merged(price(opened, 3, 6), {
        name: '红苹果',
        variants: [
          { ...stored.variants[0]!, weight: 2 },
          { ...stored.variants[1]!, std_price: 45 },
        ],
        detail: '<h1>made on the web</h1>',
      }),
      null,
    );
    expect(body).toMatchObject({ name: '红苹果', detail: '<h1>made on the web</h1>', app_detail: stored.app_detail });
    expect(body.variants).toMatchObject([
      { id: 3, std_price: 6, weight: 2 },
      { id: 4, std_price: 45 },
    ]);
  });

  test('pictures that both have added', () => {
    const [first] = stored.images;
    const [mine, theirs] = ['m', 't'].map((name) => ({ url: `https://a.example/${name}.jpg` })) as [
      MallMedia,
      MallMedia,
    ];
    const { images } = merged({ ...opened, images: [first!, mine] }, { images: [first!, theirs] });
    expect(images).toEqual([first, theirs, mine]);
  });

  test('variants that were added here exist once, also when the reply to their save was lost', () => {
    const added = { ...newVariant(opened.variants), name: '袋', std_price: 12 };
    const other = { ...newVariant([...opened.variants, added]), name: '盒', std_price: 20 };
    const held = { ...opened, variants: [opened.variants[0]!, added, other] };
    const [first] = stored.variants;
    const made = { id: 9, name: '袋', spec_code: '', std_price: 12 };
    const theirs = { id: 10, name: '篮', std_price: 30 };
    const body = productBody(merged(held, { variants: [first!, made, theirs] }), null);
    expect(body.variants.map(({ id, name }) => [id, name])).toEqual([
      [3, '份'],
      [9, '袋'],
      [10, '篮'],
      [null, '盒'],
    ]);
  });

  test('only a page of others is asked about', () => {
    const held = { ...opened, poster: [...opened.poster, newBlock('text')] };
    const replaces = (now: Partial<ZorvaneProduct>, mine = held) =>
      replacesPage({ opened, held: mine, now: openProduct({ ...stored, ...now }, []) });
    expect(replaces({})).toBe(false);
    expect(replaces({ detail: '<h1>made on the web</h1>' })).toBe(true);
    expect(replaces({ detail: '<h1>made on the web</h1>' }, opened)).toBe(false);
    // Texts of older pages are not escaped.
    const old = { ...stored, detail: stored.detail!.replace('&amp;', '&') };
    const before = openProduct(old, []);
    expect(replacesPage({ opened: before, held: { ...before, poster: [] }, now: openProduct(old, []) })).toBe(false);
  });
});
