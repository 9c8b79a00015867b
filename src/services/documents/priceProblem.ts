import { $t } from '#/services/text/intl';

/**
 * Why a price can't be booked or published, in the user's words; `name` is what the field is called. What costs nothing has
 * the price 0, which somebody has given it. A price that is missing is not that.
 */
export function priceProblem(
  price: number | null | undefined,
  name = $t({ defaultMessage: '单价' }),
): string | undefined {
  if (price === undefined || price === null || Number.isNaN(price))
    return $t({ defaultMessage: '请输入{name}' }, { name });
  return price < 0 ? $t({ defaultMessage: '价格不能小于0' }) : undefined;
}
