import type { FormRow } from '#/components/form/formRows';
import { confirm } from '#/components/overlay/ask';
import type { DocumentCheck } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import { tells } from '#/trade/mall/notices';
import {
  chosenKinds,
  type MallPriceLine,
  type MallPriceOrder,
  missingIn,
  type PriceKind,
} from '#/trade/mall/priceOrder/priceOrder';

/** Returns the text with the price in the library, as the shops of an order may have different ones. */
const priceBefore = (price: number | null | undefined): string | undefined =>
  typeof price === 'number' ? $t({ defaultMessage: '商品库为{price}' }, { price }) : undefined;

const amountOf = ({ variant_inventory }: MallPriceLine, shops: number): string => {
  if (variant_inventory) return $t({ defaultMessage: '由总库存控制' });
  return shops > 1 ? $t({ defaultMessage: '每个门店的数量' }) : $t({ defaultMessage: '请输入上架数量' });
};

const rowOf = (
  { field, title }: PriceKind,
  place: number,
  line: MallPriceLine,
  shops: number,
): FormRow<MallPriceLine> => {
  const { variant_inventory } = line;
  /** Only a price that was shown can be removed by emptying its field. */
  const isKnown = shops === 1 && !!field && line[`old_${field}`] !== undefined;
  return field
    ? {
        type: 'number',
        title,
        field,
        precision: 2,
        placeholder: priceBefore(line[`old_${field}`]),
        autoFocus: !place,
        required: field === 'std_price',
        emptyAs: field === 'std_price' ? 'nothing' : null,
        follow({ typed }, price) {
          const others = typed.filter((each) => each !== field);
          return price == null && !isKnown
            ? { [field]: undefined, typed: others }
            : { [field]: price, typed: [...others, field] };
        },
      }
    : {
        type: 'number',
        title,
        field: 'inventory_amount',
        precision: 0,
        autoFocus: !place,
        required: !variant_inventory,
        emptyAs: 'nothing',
        placeholder: amountOf(line, shops),
        locked: variant_inventory,
      };
};

/** The form of a line: what its order changes. */
export const priceRows = (order: MallPriceOrder, line: MallPriceLine): FormRow<MallPriceLine>[] =>
  chosenKinds(order).map((kind, place) => rowOf(kind, place, line, order.branches.length));

const mustBeSaid = new Set(['STD_PRICE', 'IS_SALE']);

/** Checks a line before it is added to its order. */
export const lineChecks = (order: MallPriceOrder): DocumentCheck<MallPriceLine, void>[] => [
  (line) => {
    const missing = missingIn(order, line).find(({ scope }) => mustBeSaid.has(scope));
    return missing && $t({ defaultMessage: '请输入{title}' }, { title: missing.title });
  },
  // Asks about prices that are missing after a change of shops, or because they were never entered.
  (line) => {
    const titles = missingIn(order, line)
      .map(({ title }) => title)
      .join($t({ defaultMessage: '、' }));
    return !titles || confirm($t({ defaultMessage: '{titles}未填写，应用门店将没有该价格，是否继续？' }, { titles }));
  },
  tells(
    'isProductPriceInfo',
    (line) => line.std_price === 0 && chosenKinds(order).some(({ field }) => field === 'std_price'),
    () =>
      $t({
        defaultMessage:
          '门店商品标准价为0时取商品库标准价，商品库标准价也为0时商品售价默认为99999，避免设置错误造成损失',
      }),
  ),
];

/** Stores prices that were shown and left empty as empty ones. */
export const withEmptyPrices = (order: MallPriceOrder, line: MallPriceLine): MallPriceLine => {
  const emptied = missingIn(order, line).flatMap(({ field }) => field ?? []);
  return {
    ...line,
    ...Object.fromEntries(emptied.map((field) => [field, null])),
    typed: [...new Set([...line.typed, ...emptied])],
  };
};
