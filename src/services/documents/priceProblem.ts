import { $t } from '#/services/text/intl';

/**
 * Returns why a price can't be booked or published, as a text for the user; `name` is that of the field. 0 is a valid
 * price for free goods, but a missing price isn't.
 */
export function priceProblem(
  price: number | null | undefined,
  name = $t({ defaultMessage: '单价' }),
): string | undefined {
  if (price === undefined || price === null || Number.isNaN(price))
    return $t({ defaultMessage: '请输入{name}' }, { name });
  return price < 0 ? $t({ defaultMessage: '价格不能小于0' }) : undefined;
}
