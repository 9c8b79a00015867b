import type { GoodsRecord } from '#/services/goods/records';
import { dispatch, getSession, stateOf } from '#/services/session/session';
import { myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';
import { getTemplate, saveTemplate, searchFavoriteGoods } from '#/trade/goods/search/myFavoriteService';

/** Far above what any template holds: its goods are read at once. */
const ALL = 100_000;

/** What a template shows of its goods. */
const lineOf = (goods: GoodsRecord): GoodsRecord => {
  const { itemNum, itemName, itemCode, itemSpec, itemPinyin, itemBarcode, itemType, itemUnit, posImageDTOS } = goods;
  return { itemNum, itemName, itemCode, itemSpec, itemPinyin, itemBarcode, itemType, itemUnit, posImageDTOS };
};

/** Reads a template with its goods and makes it the one that is edited. */
export async function openTemplate(itemFlagNum: number): Promise<void> {
  const { branchNum, itemFlagName, itemFlagType, itemFlagDetails = [] } = await getTemplate(itemFlagNum);
  const itemNums = itemFlagDetails.map(({ itemNum }) => itemNum);
  const found = itemNums.length
    ? await searchFavoriteGoods('', 1, ALL, {
        itemNumString: itemNums.join(','),
        branchNum: getSession().user.branchNum,
      })
    : [];
  const seen = new Set(found.map(({ itemNum }) => itemNum));
  dispatch(
    myFavoriteSlice.actions.setState({
      order: { branchNum, itemFlagNum, itemFlagName, itemFlagType, itemFlagDetails: found.map(lineOf) },
      unseen: itemNums.filter((itemNum) => !seen.has(itemNum)),
    }),
  );
}

/** Saves the template that is edited, with the goods that were not found when it was opened. */
export async function saveOpenTemplate(): Promise<void> {
  const { order, unseen } = stateOf(myFavoriteSlice);
  const { itemFlagDetails, ...template } = order;
  const itemNums = new Set([...itemFlagDetails.map(({ itemNum }) => itemNum), ...unseen]);
  await saveTemplate({ ...template, itemNums: [...itemNums] });
}
