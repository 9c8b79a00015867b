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

/** The record of a product. Rejects when it is gone. */
export async function readRecord(itemNum: number): Promise<GoodsInfoItem> {
  const item = await getItemDetail(itemNum, { queryItemHasMatrix: true, queryItemLabel: true });
  if (!item) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  return item;
}

/** What the detail and the editor of a product begin with. */
export async function readGoods(itemNum: number) {
  const [item, itemExtends, kitItems] = await Promise.all([
    readRecord(itemNum),
    getPosItemParam(),
    getKitParentItems(itemNum),
  ]);
  return { item, itemExtends, kitItems };
}

/** What a model says of the goods that it was made of. */
const UNNAMED = { itemNum: 0, itemName: '', itemPinyin: '', itemCode: '', itemBarcode: '', posImageDTOS: [] };

/** What the editor begins with for new goods: the model of the account set, in the category that is shown. */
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
