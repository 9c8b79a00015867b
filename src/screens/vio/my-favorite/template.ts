import type { GoodsRecord } from '#/services/goods/records';
import { dispatch, getSession, stateOf } from '#/services/session/session';
import { myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';
import { getTemplate, saveTemplate, searchFavoriteGoods } from '#/trade/goods/search/myFavoriteService';

/** A page size that holds all goods of a template. */
const ALL = 100_000;

/** Returns the fields of goods that a template shows. */
const lineOf = (goods: GoodsRecord): GoodsRecord => {
  const { itemNum, itemName, itemCode, itemSpec, itemPinyin, itemBarcode, itemType, itemUnit, posImageDTOS } = goods;
  return { itemNum, itemName, itemCode, itemSpec, itemPinyin, itemBarcode, itemType, itemUnit, posImageDTOS };
};

const numbersOf = (goods: readonly { itemNum: number }[]): number[] => goods.map(({ itemNum }) => itemNum);

/** Reads a template with its goods, and opens it for editing. */
export async function openTemplate(itemFlagNum: number): Promise<void> {
  const { branchNum, itemFlagName, itemFlagType, itemFlagDetails = [] } = await getTemplate(itemFlagNum);
  const itemNums = numbersOf(itemFlagDetails);
  const found = itemNums.length
    ? await searchFavoriteGoods('', 1, ALL, {
        itemNumString: itemNums.join(','),
        branchNum: getSession().user.branchNum,
      })
    : [];
  dispatch(
    myFavoriteSlice.actions.setState({
      order: { branchNum, itemFlagNum, itemFlagName, itemFlagType, itemFlagDetails: found.map(lineOf) },
      seen: numbersOf(found),
    }),
  );
}

/** Saves the edited template, with goods that others have added since. */
export async function saveOpenTemplate(): Promise<void> {
  const { order, seen } = stateOf(myFavoriteSlice);
  const { itemFlagDetails, ...template } = order;
  const chosen = numbersOf(itemFlagDetails);
  const { itemFlagDetails: present = [] } = await getTemplate(order.itemFlagNum);
  const known = new Set([...seen, ...chosen]);
  const others = numbersOf(present).filter((itemNum) => !known.has(itemNum));
  // Stored before the call, whose reply may be lost. Goods that the user removes later then don't count as added by
  // others.
  dispatch(myFavoriteSlice.actions.setState({ seen: [...known] }));
  await saveTemplate({ ...template, itemNums: [...chosen, ...others] });
}
