import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';

/** Returns the kinds of goods that a search offers. `leftOut` holds the codes of the others, joined by ",". */
export const offeredTypes = (leftOut = ''): string => {
  const codes = leftOut.split(',');
  const types = Object.entries(itemTypes()).flatMap(([code, name]) => (codes.includes(code) ? [] : name));
  return $t({ defaultMessage: '可选商品类型：{types}' }, { types: types.join($t({ defaultMessage: '、' })) });
};
