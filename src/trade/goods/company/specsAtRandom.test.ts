import type { ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { openedValues } from '#/trade/goods/company/editorValues';
import { aligned, withProductBaseUnit, withSpec, withWholesaleSpecIn } from '#/trade/goods/company/mainSpec';
import { plainProduct } from '#/trade/goods/company/openProduct';
import {
  assistSpecs,
  beginUnits,
  type UnitDraft,
  valuesIn,
  withProductAssistUnit,
  withWholesaleRate,
  withWholesaleUnit,
} from '#/trade/goods/company/otherUnits';
import { withCostPrice, withMarkup, withProductPrice } from '#/trade/goods/company/productPrices';
import { specInUnit, withRates, withRegularPrice } from '#/trade/goods/company/specPrices';
import { atRandom, type Random } from '#test/atRandom';

/** Prices and units of company goods are changed at random. */

type Values = ProductEditorValues;
type Edit = (held: Values, random: Random) => Partial<Values>;

const LINE = '其它';
const units = { 箱: 12, 包: 6, 斤: 0.5, 瓶: 1 };
const pickUnit = ({ pick }: Random) => {
  const name = pick(Object.keys(units) as (keyof typeof units)[]);
  return { name, rate: units[name], pinyin: '' };
};
const price = ({ pick }: Random) => pick([0, 0.35, 3, 8, 12.5]);

/** Changes units on the screen for them, which hands back all values. */
const inUnits = (held: Values, change: (draft: UnitDraft) => Partial<UnitDraft>): Values => {
  const draft = beginUnits(held);
  return valuesIn({ ...draft, ...change(draft) });
};

const EDITS: Edit[] = [
  (held, random) => withCostPrice(held, price(random)),
  (held, random) => withProductPrice('transfer')(held, price(random)),
  (held, random) => withMarkup('transfer')(held, price(random)),
  (held, random) => {
    const { name } = pickUnit(random);
    return withProductBaseUnit({ ...held, item_spec_list: withWholesaleSpecIn(held, name, '') }, name);
  },
  (held, random) => inUnits(held, (draft) => withWholesaleUnit(draft, { unit: pickUnit(random), pinyin: '' })),
  (held, random) => inUnits(held, (draft) => withWholesaleRate(draft, random.pick([1, 10, 24]))),
  (held, random) => {
    const setting = { enableAssistUnit: true, enableAssistQty: true };
    const chosen = inUnits(held, (draft) => withProductAssistUnit(draft, pickUnit(random), setting));
    return { ...chosen, item_spec_list: assistSpecs(held, chosen, '') };
  },
  (held, random) => {
    const index = random.between(0, held.item_spec_list.length - 1);
    const spec = held.item_spec_list[index]!;
    const changed = spec.main_spec_flag ? spec : specInUnit(spec, held, pickUnit(random));
    return {
      item_spec_list: withSpec(held.item_spec_list, withRegularPrice(changed, held, price(random)), index, held, LINE),
    };
  },
];

test('each spec has the profit rates of its own price, whatever prices and units the goods had before', () =>
  atRandom(400, (random) => {
    const begun = openedValues({ ...plainProduct(), item_assist_unit: '斤', item_assist_rate: 0.5 });
    const weighed = { spec_unit_name: '斤', convert_rate: 0.5, scene_list: ['WHOLESALE' as const] };
    let held: Values = { ...begun, item_spec_list: [...begun.item_spec_list, weighed] };
    for (let count = random.between(1, 8); count; count -= 1) {
      held = aligned(held, { ...held, ...random.pick(EDITS)(held, random) }, LINE);
      const ratesOf = ({ item_spec_list: specs }: Values) =>
        specs.map((spec) => [
          spec.item_grade_cost_price_profit_rate ?? 0,
          spec.item_grade_transfer_price_profit_rate ?? 0,
        ]);
      expect(ratesOf(held)).toEqual(
        ratesOf({ ...held, item_spec_list: held.item_spec_list.map((spec) => withRates(spec, held)) }),
      );
      expect(held.item_spec_list.filter(({ main_spec_flag }) => main_spec_flag)).toMatchObject([{ convert_rate: 1 }]);
    }
  }));
