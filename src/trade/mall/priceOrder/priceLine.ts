import { confirm } from '#/components/overlay/ask';
import type { DocumentCheck } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import { tells } from '#/trade/mall/notices';
import { chosenKinds, type MallPriceLine, type MallPriceOrder, missingIn } from '#/trade/mall/priceOrder/priceOrder';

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
