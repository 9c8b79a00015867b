import { selectLotItems } from '#/components/picker/selectLotItems';
import { isAllowed } from '#/components/session/isAllowed';
import { auditedTag, pendingTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { LotRecord } from '#/services/goods/records';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { pricedForClient } from '#/trade/wholesale/pricedForClient';
import {
  createWholesaleReturnLine,
  type WholesaleReturnOrder,
  type WholesaleReturnState,
  wholesaleBackSlice,
} from '#/trade/wholesale/return/wholesaleReturn';
import type { SaveRights } from '#/trade/wholesale/saveActions';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { upTo } from '#/trade/wholesale/wholesaleQuantityRules';

const { setItem, removeItem } = wholesaleBackSlice.actions;

/** A wholesale return that is being edited: the unfinished one or a saved one. */
export type WholesaleReturn = DocumentStore<WholesaleReturnState>;

export const {
  useDocument: useWholesaleReturn,
  useOrder: useWholesaleReturnOrder,
  changeOrder: changeWholesaleReturn,
  saveLine: saveWholesaleReturnLine,
  removeLine: removeWholesaleReturnLine,
} = documentHandle(wholesaleBackSlice, {
  set: setItem,
  remove: ({ orderDetailNum }: WholesaleLine) => removeItem(orderDetailNum!),
});

/** The rights to create and to audit returns. */
export const RETURN_RIGHTS: SaveRights = { make: '批发退货单制单', audit: '批发退货单审核' };
/** The rights to see and to change prices. */
export const WHOLESALE_RETURN_PRICE = '销售价查询';
export const WHOLESALE_RETURN_PRICE_EDIT = '销售价编辑';

export const isWholesaleReturnPending = ({ state }: Pick<WholesaleReturnOrder, 'state'>): boolean =>
  state.stateCode === 1;
export const mayEditReturn = (order: WholesaleReturnOrder): boolean =>
  isWholesaleReturnPending(order) && may(RETURN_RIGHTS.make);

/** Whether quantities can be changed. Goods counted by the warehouse aren't counted again. */
export const mayCountReturn = (order: WholesaleReturnOrder): boolean =>
  mayEditReturn(order) && order.orderSource !== 'WMS';

const STOPPED = 7;

/** Returns the state of a return, as lists show it. */
export function returnState({ state: { stateCode } }: Pick<WholesaleReturnOrder, 'state'>): StateTag {
  if (stateCode === 1) return pendingTag();
  return stateCode === STOPPED ? { type: 'error', text: $t({ defaultMessage: '已中止' }) } : auditedTag();
}

/** Returns how a line of a return is edited. Another unit doesn't change how much of a sale comes back. */
export const returnedAs = (
  line: WholesaleLine,
  { wholesaleOrderFid }: Pick<WholesaleReturnOrder, 'wholesaleOrderFid'>,
  subject: Pick<LineSubject, 'goods' | 'isLotLine'> = {},
): LineSubject<WholesaleLine> => ({
  ...subject,
  kind: 'wholesale',
  isSettled: !!wholesaleOrderFid,
  follow: upTo(line.itemQty),
});
export const changeReturned = (line: WholesaleLine, change: LineChange): Changed<WholesaleLine> =>
  changeLine(line, change, { kind: 'wholesale' });

/**
 * Returns the lot with the price that the client gets back: that of the sale, whatever the lot costs today. Without a
 * sale it is the client's price, or undefined if that can't be read.
 */
export const lotToReturn = async (
  document: WholesaleReturn,
  { itemPrice }: WholesaleLine,
  lot: LotRecord,
): Promise<LotRecord | undefined> =>
  document.get().order.wholesaleOrderFid ? { ...lot, lotCostPrice: itemPrice } : pricedForClient(document, lot);

/**
 * Returns the line that a card of the goods changes: the one of the same grade, or else the first one of the product.
 */
export const countedLine = (lines: readonly WholesaleLine[], goods: WholesaleGoods): WholesaleLine | undefined =>
  lines.find((line) => isSameGoods(line, goods)) ?? lines.find(({ itemNum }) => itemNum === goods.itemNum);

/**
 * Returns a new line that isn't in the return yet. For goods kept by lot the user chooses a lot first; without a lot
 * there is no line.
 */
export async function newWholesaleReturnLine(
  document: WholesaleReturn,
  goods: WholesaleGoods,
): Promise<WholesaleLine | undefined> {
  if (!isAllowed(RETURN_RIGHTS.make)) return undefined;
  const { setting, user } = getSession();
  const line = createWholesaleReturnLine(goods, setting, user);
  if (!showLotNumber(line.itemCostMode)) return line;
  const chosen = await selectLotItems(line, document.get().order.storehouseNum);
  const lot = chosen && (await pricedForClient(document, chosen));
  if (!lot) return undefined;
  const { line: taken } = changeLine(line, { lot }, { kind: 'wholesale', isLotLine: true });
  return { ...taken, itemProductDate: lot.lotProducingDate, preItemUseRate: taken.itemUseRate };
}
