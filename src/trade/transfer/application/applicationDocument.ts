import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { centerLock, type Opening } from '#/documents/openDocument';
import { readPhotos } from '#/documents/photos';
import { baseQtyOf, baseQtyWith, exactUseQty, surplusOf, withExactRate } from '#/services/goods/units';
import { NO_PRICE_AUTH } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { getTransferApplication } from '#/trade/transfer/application/innerOrderService';
import {
  approvedUseQty,
  asOrderLine,
  type InnerOrder,
  type InnerOrderLine,
  type InternalApplicationState,
  internalApplySlice,
  isApplicationVoid,
} from '#/trade/transfer/application/internalApply';

const { setItem, removeItem } = internalApplySlice.actions;

/** An internal application that the user works on: the unfinished one or a saved one. */
export type Application = DocumentStore<InternalApplicationState>;

export const {
  useDocument: useTransferApplication,
  useOrder: useApplicationOrder,
  changeOrder: changeApplication,
  saveLine: saveApplicationLine,
  removeLine: removeApplicationLine,
} = documentHandle(internalApplySlice, {
  set: setItem,
  remove: ({ innerOrderDetailNum }: InnerOrderLine) => removeItem(innerOrderDetailNum),
});

export type ApplicationType = '直调申请' | '退货申请';
/** The types of application that the user has a right to. */
export const typesOfUser = (): ApplicationType[] =>
  (['直调申请', '退货申请'] as const).filter((type) => may(`内部申请单-${type}`));

type State = Pick<InnerOrder, 'innerOrderStateCode'>;
/** The states in which the centre works on an application. */
export const isAwaitingAudit = ({ innerOrderStateCode }: State): boolean => innerOrderStateCode <= 1;
export const isAwaitingReply = ({ innerOrderStateCode }: State): boolean => innerOrderStateCode === 3;
export const isReplied = (order: InnerOrder): boolean => order.innerOrderStateCode === 7 && !isApplicationVoid(order);

/** The branch that receives the goods agrees to the reply. */
const isToAgree = (order: InnerOrder): boolean =>
  isReplied(order) && order.outBranchNum === getSession().user.branchNum;

export function stateTag(order: Pick<InnerOrder, 'innerOrderStateCode' | 'innerOrderStateName'>): StateTag | undefined {
  const tags: Record<number, StateTag> = {
    1: { type: 'danger', text: $t({ defaultMessage: '待审核' }) },
    3: { type: 'warning', text: $t({ defaultMessage: '待批复' }) },
    7: isApplicationVoid(order)
      ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) }
      : { type: 'process', text: $t({ defaultMessage: '已批复' }) },
    15: { type: 'success', text: $t({ defaultMessage: '已同意' }) },
    19: { type: 'error', text: $t({ defaultMessage: '拒绝', description: 'state' }) },
    23: { type: 'error', text: $t({ defaultMessage: '拒绝', description: 'state' }) },
  };
  return tags[order.innerOrderStateCode];
}

/** Prices of direct sales are hidden from all users. */
export const applicationPrice = ({ innerOrderDirectFlag }: InnerOrder): string =>
  innerOrderDirectFlag ? NO_PRICE_AUTH : '配送价查看';

/** The requested quantity, in base units. */
const appliedQty = (line: InnerOrderLine): number => baseQtyOf(asOrderLine(line));
/** The requested quantity, in the unit of the application. */
export const appliedUseQty = (line: InnerOrderLine): number => exactUseQty(asOrderLine(line));

/** The approved quantity, or the requested one while the line has no decision. */
export const presentUseQty = (line: InnerOrderLine): number => approvedUseQty(line) ?? appliedUseQty(line);

/**
 * Returns the approved quantity in base units, or undefined when it is above the requested one. Goods with an assist
 * unit can be approved in their base unit as well.
 */
export function approvedQty(
  line: InnerOrderLine,
  hasAssistUnit: boolean,
  { quantity, unit }: { quantity: number; unit: string },
  { enableAssistUnit }: Pick<Setting, 'enableAssistUnit'>,
): number | undefined {
  const inBaseUnit = hasAssistUnit && enableAssistUnit && unit !== line.innerOrderDetailUseUnit;
  const [decided, most] = inBaseUnit
    ? [quantity, line.innerOrderDetailQty]
    : [baseQtyWith(asOrderLine(line), quantity), appliedQty(line)];
  // The weight of pieces is rounded, so all of them may seem to weigh a trace more than was applied for.
  return surplusOf({ itemQty: decided, itemUseQty: quantity }, most) > 0 ? undefined : Math.min(decided, most);
}

const approved = (line: InnerOrderLine): InnerOrderLine => ({ ...line, innerOrderDetailAuditQty: appliedQty(line) });

/** Approves the requested quantities of all lines. */
export const approveAll = <Order extends Pick<InnerOrder, 'innerOrderDetails'>>(order: Order): Order => ({
  ...order,
  innerOrderDetails: order.innerOrderDetails.map(approved),
});

/** Lines without a decision of the centre. */
export const undecidedLines = ({ innerOrderDetails }: InnerOrder): InnerOrderLine[] =>
  innerOrderDetails.filter((line) => approvedUseQty(line) === undefined);

/** Approves the requested quantities of the lines without a decision. */
export function approveRest(order: InnerOrder): InnerOrder {
  const rest = new Set(undecidedLines(order));
  return {
    ...order,
    innerOrderDetails: order.innerOrderDetails.map((line) => (rest.has(line) ? approved(line) : line)),
  };
}

/** The application with the pictures of its goods. */
async function readTransferApplication(orderFid: string): Promise<InnerOrder> {
  const [order, images] = await Promise.all([
    getTransferApplication({ orderFid }),
    readPhotos('inner_order_image', orderFid),
  ]);
  // Before the reply, the back office sends 0 or null for lines without a decision.
  const isOpen = isAwaitingAudit(order) || isAwaitingReply(order);
  const innerOrderDetails = (order.innerOrderDetails ?? []).map((line) => ({
    ...line,
    innerOrderDetailUseRate: withExactRate(asOrderLine(line)).itemUseRate,
    innerOrderDetailAuditQty: line.innerOrderDetailAuditQty || (isOpen ? undefined : 0),
  }));
  return { ...order, innerOrderDetails, images };
}

interface Row extends Pick<InnerOrder, 'innerOrderFid'> {
  innerOrderStateCode?: number;
}

interface Reader {
  /** The user replies to applications. The shop only reads those that wait, and a lock would keep the centre out. */
  replies?: boolean;
  /** Changes the application after it is read and before it is shown. */
  prepare?: (order: InnerOrder) => InnerOrder;
}

export const applicationOpening = (
  { innerOrderFid, innerOrderStateCode }: Row,
  { replies = false, prepare = (order) => order }: Reader = {},
): Opening<InternalApplicationState> => ({
  slice: internalApplySlice,
  key: innerOrderFid,
  read: async () => ({ order: prepare(await readTransferApplication(innerOrderFid)) }),
  lock: centerLock('内部申请单', innerOrderFid),
  isEditable: ({ order }) => isAwaitingAudit(order) || (replies && isAwaitingReply(order)) || isToAgree(order),
  wasEditable: innerOrderStateCode === 1 || (replies && innerOrderStateCode === 3),
});
