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

/** The goods of the storehouse that is being adjusted. */
export const findGoods = ({ branchNum, storehouseNum }: Place, query: Asked) => {
  const { appUserDepartment: itemDepartment } = getSession().user;
  return getAdjustmentGoods({ branchNum, storehouseNum, itemDepartment, ...query });
};

/** Stock is kept of what a kit is made of, not of the kit. */
async function opened(place: Place, found: GoodsRecord[]): Promise<GoodsRecord[]> {
  const members = found.flatMap(({ itemType, posItemKits }) => (itemType === KIT && posItemKits) || []);
  if (!members.length) return found;
  const itemNumString = members.map(({ kitItemNum }) => kitItemNum).join(',');
  return [...found.filter(({ itemType }) => itemType !== KIT), ...(await findGoods(place, { itemNumString }))];
}

/** A supermarket's code may name a grade; its other grades step back. */
function graded(found: GoodsRecord[], code: string): GoodsRecord[] {
  if (!isSupermarket()) return found;
  const grades = found.flatMap((goods) => (goods.itemBarcode !== code && scannedGrade(goods, code)) || []);
  const named = new Set(grades.map(({ itemNum }) => itemNum));
  return [...found.filter(({ itemNum }) => !named.has(itemNum)), ...grades];
}

/** The goods that a scanned code means: those of a scale label, the members of a kit, a single grade. */
export async function handleSearchGoods(place: Place, code: string): Promise<GoodsRecord[]> {
  const parameters = await getBarCodeParam();
  const barcode = checkBarCode(code, parameters?.preBarcode);
  const found = await findGoods(place, { barcode, offset: 0, limit: 1, ignoreItemTypes: '4', queryKit: true });
  return graded(await opened(place, found), code);
}
