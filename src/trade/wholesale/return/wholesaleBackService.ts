import { isGone, once } from '#/documents/takeOnce';
import { bookedMoney } from '#/services/documents/lineMoney';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { goodsLookups, type LookupRules } from '#/services/goods/goodsLookups';
import { isWholesaleClient } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import { omit } from '#/services/http/pick';
import { toSave } from '#/services/rights/may';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import type { ListedReturn, WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import { byGrade } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { withRoundedPrice } from '#/trade/wholesale/wholesalePrices';
import { savedLine, type WholesaleFilters } from '#/trade/wholesale/wholesaleService';

const returns = backOffice('/vireon-whs/quorix.whs.app.wholesalereturn.', 'result');

// Goods

const extra = [
  'itemWholesaleFlag',
  'itemWholesalePrice',
  'itemWholesaleUnit',
  'itemWholesaleRate',
  'itemInventoryUnit',
  'itemInventoryRate',
  'itemTransferUnit',
  'itemTransferRate',
  'itemPurchaseUnit',
  'itemPurchaseRate',
  'itemProductingDate',
  'itemInventoryQty',
  'itemBars',
  'itemFixAssistWholesalePrice',
  'posImageDTOS',
  'newItem',
  'posItemGrades',
].join(',');

/** The rules for searching goods of clients. */
export const returnLookups = {
  defaults: {
    filterType: '批发销售',
    taskType: '批发',
    queryItemImage: true,
    queryWholesalePrice: true,
    queryInventory: true,
  },
  extra,
  prepare(rows) {
    const { setting, user } = getSession();
    return rows.map((goods) => withRoundedPrice(goods as WholesaleGoods, setting, user));
  },
} satisfies LookupRules<WholesaleGoods>;

/** Functions that search goods that clients can return. */
export const {
  getItems: getWholesaleReturnGoods,
  searchItems: searchWholesaleReturnGoods,
  getItemByScan: getScannedReturnGoods,
} = goodsLookups<WholesaleGoods>({
  ...returnLookups,
  scope: () => ({ itemDepartment: getSession().user.appUserDepartment }),
  prepareScanned: (rows, code) => (isSupermarket() ? rows.map((goods) => byGrade(goods, code)) : rows),
});

// Documents

interface WholesaleReturnQuery extends WholesaleFilters {
  settlementType?: number;
}
const find = returns.postList<ListedReturn, WholesaleReturnQuery & { branchNum?: number; ofBranch: number }>('find', {
  write: ({ ofBranch, ...asked }) => ({ sortType: 'desc', sortField: 'wholesaleReturnCreateTime', ...asked }),
  defaults: { state: UNKNOWN_STATE },
  headers: ({ ofBranch }) => ({ 'x-branch-nums': String(ofBranch) }),
});
export const getWholesaleReturns = (branchNum: number, asked: WholesaleReturnQuery) =>
  find({ ...asked, branchNum, ofBranch: branchNum });

/** Returns wholesale returns with the field names that all documents share. Clients see theirs at all branches. */
export async function getListedWholesaleReturns(asked: WholesaleReturnQuery) {
  const { branchNum } = getSession().user;
  const found = await find({ ...asked, branchNum: isWholesaleClient() ? undefined : branchNum, ofBranch: branchNum });
  return found.map((order) => ({
    ...order,
    orderFid: order.wholesaleReturnFid,
    orderTotalMoney: order.wholesaleReturnTotalMoney,
  }));
}

interface StoredLine extends WholesaleLine {
  itemQtyAppand?: number;
  posItem?: { itemCategoryCode?: string };
}
interface StoredReturn extends WholesaleReturnOrder {
  details: StoredLine[];
}

const readLine = ({ itemQtyAppand, posItem, ...line }: StoredLine): WholesaleLine => ({
  ...line,
  itemMoney: bookedMoney(line),
  preItemUseRate: line.preItemUseRate || line.itemUseRate,
  itemCategoryCode: posItem?.itemCategoryCode ?? line.itemCategoryCode,
});

const read = returns.get<WholesaleReturnOrder, { wholesaleReturnFid: string }>('findone', {
  read: (order: StoredReturn) => ({
    ...order,
    orderMemo: order.orderMemo ?? '',
    details: (order.details ?? []).map(readLine),
  }),
  defaults: { state: UNKNOWN_STATE },
  headers: { 'Content-Type': 'application/json' },
});
export const getWholesaleReturn = (wholesaleReturnFid: string) => read({ wholesaleReturnFid });

interface ReturnForm extends Omit<WholesaleReturnOrder, 'attempt'> {
  isAudit: boolean;
  user: UserInfo;
  systemBookCode: string;
}
/** The reply to a save. */
export interface SavedReturn {
  orderFid: string;
  clientName?: string;
}
const save = returns.post<SavedReturn, ReturnForm>('saveoraudit', {
  right: toSave('批发退货单制单', '批发退货单审核'),
});

export function saveWholesaleReturn(order: WholesaleReturnOrder, isAudit = false): Promise<SavedReturn> {
  const { user } = getSession();
  return save({
    ...omit(order, ['attempt']),
    details: order.details.map(savedLine),
    isAudit,
    user: getUserInfo(user),
    systemBookCode: user.bookCode,
  });
}

export const deleteWholesaleBackOrder = once(
  returns.post<void, { orderFid: string }>('delete', { right: '批发退货单删除' }),
  isGone(({ orderFid }) => getWholesaleReturn(orderFid)),
);
