import type { CategoryRecord } from '#/services/goods/categoryTree';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import {
  getGoodsTemplates,
  getItemDetail,
  getKitParentItems,
  getPosItemParam,
} from '#/services/goods/goodsInfoService';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { proposeCodes } from '#/trade/goods/record/proposeCodes';

/** Returns the record of a product. Rejects if it was deleted. */
export async function readRecord(itemNum: number): Promise<GoodsInfoItem> {
  const item = await getItemDetail(itemNum);
  if (!item) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  return item;
}

/** Returns the data for the detail and the editor of a product. `scanned` is its record if a scan has just found it. */
export async function readGoods(itemNum: number, scanned?: GoodsInfoItem) {
  const [item, itemExtends, kitItems] = await Promise.all([
    scanned ?? readRecord(itemNum),
    getPosItemParam(),
    getKitParentItems(itemNum),
  ]);
  return { item, itemExtends, kitItems };
}

/** Fields of a model that belong to the goods it was made from. */
const UNNAMED = { itemNum: 0, itemName: '', itemPinyin: '', itemCode: '', itemBarcode: '', posImageDTOS: [] };

/** Returns the record for new goods: the model of the account set, in the shown category. */
export async function newGoodsRecord(categoryKey: string, categories: readonly CategoryRecord[] = []) {
  const [model, itemExtends] = await Promise.all([getGoodsTemplates(), getPosItemParam()]);
  const [code] = categoryKey.split(',');
  const category = categories.find(({ categoryCode }) => categoryCode === code);
  const filed = category && {
    itemCategoryCode: category.categoryCode,
    itemCategory: category.categoryName,
    ...(await proposeCodes(category.categoryCode, '', getSession().setting)),
  };
  return { item: { ...model, ...UNNAMED, ...filed }, itemExtends, kitItems: [] };
}
