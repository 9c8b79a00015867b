import type { FormGroup, FormRow } from '#/components/form/formRows';
import { getSession } from '#/services/session/session';
import type { ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { openedValues } from '#/trade/goods/company/editorValues';
import { plainProduct } from '#/trade/goods/company/openProduct';
import { productMarkupRows, productPriceRows, regularPriceRows } from '#/trade/goods/company/priceRows';
import { withRates } from '#/trade/goods/company/specPrices';
import { type GoodsDraft, goodsDraftOf } from '#/trade/goods/record/goodsDraft';
import { applicationRules, archiveRules } from '#/trade/goods/record/goodsRules';
import { goodsMarkupRows, goodsPriceRows } from '#/trade/goods/record/priceRows';
import { atRandom, type Random } from '#test/atRandom';
import { correctedKeys, typeKeys } from '#test/typeKeys';
import { bindPlainSession } from '#test/wire';

/** Prices are typed into the forms of goods in any order, with wrong digits that are corrected at once or later. */

interface Form<Draft extends object> {
  begun: Draft;
  /** The markup stays when the cost changes, so the cost is typed before the price that follows from it. */
  isFixed?: boolean;
  rows: (draft: Draft) => FormRow<Draft>[];
  /** A reply that arrives while the last price is typed. */
  meanwhile: (draft: Draft) => Draft;
}

const rowsIn = <Draft>(...groups: FormGroup<Draft>[]): FormRow<Draft>[] =>
  groups.flatMap(({ rows }) => rows.flatMap((row) => row || []));

/** New goods, and saved goods whose delivery price is 20 percent above their cost. */
const savedPrices = { itemRegularPrice: 15, itemCostPrice: 5, itemTransferPrice: 6, itemTransferGross: 0.2 };

function recordForm({ pick }: Random, isApplication: boolean): Form<GoodsDraft> {
  const base = pick(['itemCostPrice', 'itemTransferPrice'] as const);
  const rules = isApplication ? applicationRules(base, '', {}) : archiveRules(base, '');
  const context = { rules, session: getSession() };
  const isFixed = pick([true, false]);
  return {
    begun: goodsDraftOf({ ...pick([{}, savedPrices]), itemTransferFixedGross: isFixed }, [], base),
    isFixed,
    rows: (draft) => rowsIn(goodsPriceRows(draft, context), goodsMarkupRows(draft, context, 'Transfer')),
    meanwhile: (draft) => ({ ...draft, itemCode: '0815' }),
  };
}

const numbered = (spec: ItemSpec): ItemSpec => ({ ...spec, spec_code: '0815' });

function companyForm({ pick }: Random): Form<ProductEditorValues> {
  const context = { settings: {}, session: getSession() };
  const saved = { item_cost_price: 5, item_transfer_price: 6, item_transfer_gross: 0.2 };
  const isFixed = pick([true, false]);
  const values = openedValues({ ...plainProduct(), ...pick([{}, saved]), item_transfer_fixed_gross: isFixed });
  const box = { convert_rate: pick([0.5, 12]), item_grade_regular_price: 30 };
  return {
    begun: { ...values, item_spec_list: [...values.item_spec_list, box].map((spec) => withRates(spec, values)) },
    isFixed,
    rows: (draft) => rowsIn(productPriceRows(draft, context), productMarkupRows(draft, context, 'transfer')),
    meanwhile: (draft) => ({ ...draft, item_spec_list: draft.item_spec_list.map(numbered) }),
  };
}

function specForm({ pick }: Random): Form<ItemSpec> {
  const goods = openedValues({ ...plainProduct(), item_cost_price: pick([0, 5]), item_transfer_price: 6 });
  return {
    begun: withRates(
      { spec_code: '', convert_rate: pick([0.5, 1, 12]), item_grade_regular_price: pick([0, 15]) },
      goods,
    ),
    rows: () => regularPriceRows(goods, {}),
    meanwhile: numbered,
  };
}

const PRICES = ['标准售价', '进货价', '配送价', '批发价'];

/** Types all prices and then some rates, once as they are and once with corrections, and compares the goods. */
function compare<Draft extends object>({ begun, isFixed, rows, meanwhile }: Form<Draft>, random: Random): void {
  const titles = rows(begun).flatMap(({ type, title }) => (type === 'number' ? title : []));
  const number = () => random.pick([0.35, 1, 8, 9.99, 12.5, 70]);
  const entered = (title: string) => ({ title, value: number() });
  const prices = PRICES.filter((title) => titles.includes(title)).map(entered);
  const rates = titles.filter((title) => !PRICES.includes(title) && random.pick([true, false])).map(entered);
  const typeAll = (entries: typeof prices, keysOf: (value: number) => (number | null)[]) =>
    entries.reduce((draft, { title, value }, index) => {
      const isLast = index === entries.length - 1;
      return typeKeys(draft, rows, title, keysOf(value), isLast ? meanwhile : undefined);
    }, begun);

  const inAnyOrder = prices
    .map((entry, index) => ({ entry, at: isFixed ? index : random.next() }))
    .sort((one, other) => one.at - other.at);
  const mistaken = random.pick([[], [{ ...random.pick([...prices, ...rates]), value: 44 }]]);
  const corrected = [...mistaken, ...inAnyOrder.map(({ entry }) => entry), ...rates];
  expect(typeAll(corrected, (value) => correctedKeys(value, random))).toEqual(
    typeAll([...prices, ...rates], (value) => [value]),
  );
}

beforeEach(() => {
  bindPlainSession({ user: { privileges: ['商品档案进货价编辑'] }, unionUser: { app_types: ['VIO'] } });
});

test.each<[string, (random: Random) => void]>([
  ['goods records', (random) => compare(recordForm(random, false), random)],
  ['applications for new goods', (random) => compare(recordForm(random, true), random)],
  ['company goods', (random) => compare(companyForm(random), random)],
  ['specs of company goods', (random) => compare(specForm(random), random)],
])('the prices of %s are those typed last, whatever order and digits came before', (_, attempt) =>
  atRandom(60, attempt),
);
