import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';
import {
  createParamsByOrder,
  getScannedRequestGoods,
  searchRequestGoods,
} from '#/trade/requisition/requestGoodsService';
import type { RequestGoods } from '#/trade/requisition/requestLine';

const KIT = 4;

/** Returns the goods of a scanned code. A kit is replaced by its parts, as only these can be ordered. */
export async function findScannedRequestGoods(
  code: string,
  cart: Cart,
  departments: readonly string[] = [],
): Promise<RequestGoods[]> {
  const { setting, preferences } = getSession();
  const order = createParamsByOrder(cart);
  const found = await getScannedRequestGoods(code, {
    filterDepartmentRequesTime: preferences.filterRequestTime,
    ...(!setting.requestCenterInvenoryIgnore && { filterInverytoryAmountZero: preferences.filterRequestNoStock }),
    ...order,
    ignoreItemTypes: '4',
    filterItemTypeQuery: '5,11',
    queryKit: true,
    findItemSize: true,
    queryByWmsBoxCode: true,
    ...(departments.length > 0 && { itemDepartment: departments.join(',') }),
    ...(!setting.inItemNoCheckCenterInventory && { queryCategoryParam: true }),
  });
  const parts = found.flatMap(({ itemType, posItemKits }) => (itemType === KIT && posItemKits) || []);
  if (!parts.length) return found;
  const itemNumString = parts.map(({ kitItemNum }) => kitItemNum).join(',');
  const components = await searchRequestGoods('', 1, 10_000, { itemNumString, ...order });
  return [...found.filter(({ itemType }) => itemType !== KIT), ...components];
}
