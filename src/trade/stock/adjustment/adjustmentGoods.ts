import type { GoodsQuery } from '#/services/goods/goodsService';
import { scannedGrade } from '#/services/goods/gradeOver';
import type { GoodsRecord } from '#/services/goods/records';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { getBarCodeParam } from '#/services/user/settings';
import { getAdjustmentGoods } from '#/trade/stock/adjustment/inventoryAdjustService';

const KIT = 4;

interface Place {
  branchNum: number;
  storehouseNum: number;
}
type Asked = GoodsQuery & { categoryCode?: string; barcode?: string; keywords?: string };

/** Returns the goods of the storehouse that is being adjusted. */
export const findGoods = ({ branchNum, storehouseNum }: Place, query: Asked) => {
  const { appUserDepartment: itemDepartment } = getSession().user;
  return getAdjustmentGoods({ branchNum, storehouseNum, itemDepartment, ...query });
};

/** Replaces kits by their members, as stock is only kept for members. */
async function opened(place: Place, found: GoodsRecord[]): Promise<GoodsRecord[]> {
  const members = found.flatMap(({ itemType, posItemKits }) => (itemType === KIT && posItemKits) || []);
  if (!members.length) return found;
  const itemNumString = members.map(({ kitItemNum }) => kitItemNum).join(',');
  return [...found.filter(({ itemType }) => itemType !== KIT), ...(await findGoods(place, { itemNumString }))];
}

/** In supermarkets a code may belong to a grade. The grade then replaces its product. */
export function graded(found: GoodsRecord[], code: string): GoodsRecord[] {
  if (!isSupermarket()) return found;
  const grades = found.flatMap((goods) => (goods.itemBarcode !== code && scannedGrade(goods, code)) || []);
  const named = new Set(grades.map(({ itemNum }) => itemNum));
  return [...found.filter(({ itemNum }) => !named.has(itemNum)), ...grades];
}

/** Returns the goods of a scanned code. Kits are replaced by their members, graded goods by the scanned grade. */
export async function handleSearchGoods(place: Place, code: string): Promise<GoodsRecord[]> {
  const parameters = await getBarCodeParam();
  const barcode = checkBarCode(code, parameters?.preBarcode);
  const found = await findGoods(place, { barcode, offset: 0, limit: 1, ignoreItemTypes: '4', queryKit: true });
  return graded(await opened(place, found), code);
}
