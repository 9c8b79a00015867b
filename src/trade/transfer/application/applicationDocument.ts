import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { centerLock, type Opening } from '#/documents/openDocument';
import { readPhotos } from '#/documents/photos';
import { baseQtyOf, baseQtyWith, exactUseQty } from '#/services/goods/units';
import { quotient } from '#/services/numbers/round';
import { NO_PRICE_AUTH } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import { getTransferApplication } from '#/trade/transfer/application/innerOrderService';
import {
  asOrderLine,
  type InnerOrder,
  type InnerOrderLine,
  type InternalApplicationState,
  internalApplySlice,
  isApplicationVoid,
} from '#/trade/transfer/application/internalApply';

const { setItem, removeItem } = internalApplySlice.actions;

/** An internal application that is being worked on: the unfinished one or a saved one. */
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
/** The types that the user deals with. */
export const typesOfUser = (): ApplicationType[] =>
  (['直调申请', '退货申请'] as const).filter((type) => may(`内部申请单-${type}`));

/** The states in which the centre works on an application. */
export const isAwaitingAudit = ({ innerOrderStateCode }: InnerOrder): boolean => innerOrderStateCode <= 1;
export const isAwaitingReply = ({ innerOrderStateCode }: InnerOrder): boolean => innerOrderStateCode === 3;
export const isReplied = (order: InnerOrder): boolean => order.innerOrderStateCode === 7 && !isApplicationVoid(order);

/** A reply is agreed to by the branch that the goods go to. */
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

/** Prices of direct sales are hidden from everybody. */
export const applicationPrice = ({ innerOrderDirectFlag }: InnerOrder): string =>
  innerOrderDirectFlag ? NO_PRICE_AUTH : '配送价查看';

/** The approved quantity, in the unit of the application. Undefined while nothing is decided. */
export const approvedUseQty = ({
  innerOrderDetailAuditQty: approved,
  innerOrderDetailUseRate,
}: InnerOrderLine): number | undefined =>
  approved === undefined ? undefined : quotient(approved, innerOrderDetailUseRate || 1);

/** What was applied for, in base units. */
const appliedQty = (line: InnerOrderLine): number => baseQtyOf(asOrderLine(line));
/** The same in the unit that it was applied for in. */
export const appliedUseQty = (line: InnerOrderLine): number => exactUseQty(asOrderLine(line));

/** The approved quantity, or the one that was applied for while nothing is decided. */
export const presentUseQty = (line: InnerOrderLine): number => approvedUseQty(line) ?? appliedUseQty(line);

/**
 * The base quantity of what is approved, or nothing when it is more than was applied for. Goods with an assist unit can
 * be approved in their base unit as well.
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
  return decided > most ? undefined : decided;
}

const approved = (line: InnerOrderLine): InnerOrderLine => ({ ...line, innerOrderDetailAuditQty: appliedQty(line) });

/** All that was applied for is approved. */
export const approveAll = (order: InnerOrder): InnerOrder => ({
  ...order,
  innerOrderDetails: order.innerOrderDetails.map(approved),
});

/** Lines that the centre has not decided about. */
export const undecidedLines = ({ innerOrderDetails }: InnerOrder): InnerOrderLine[] =>
  innerOrderDetails.filter((line) => approvedUseQty(line) === undefined);

/** All that was applied for is approved on the lines that nobody has decided about yet. */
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
  // Before the reply, the back office says 0 or null of lines that nobody has decided about.
  const isOpen = isAwaitingAudit(order) || isAwaitingReply(order);
  const innerOrderDetails = (order.innerOrderDetails ?? []).map((line) => ({
    ...line,
    innerOrderDetailAuditQty: line.innerOrderDetailAuditQty || (isOpen ? undefined : 0),
  }));
  return { ...order, innerOrderDetails, images };
}

interface Row extends Pick<InnerOrder, 'innerOrderFid'> {
  innerOrderStateCode?: number;
}

/** `prepare` changes what was read before anybody sees it. */
export const applicationOpening = (
  { innerOrderFid, innerOrderStateCode }: Row,
  prepare: (order: InnerOrder) => InnerOrder = (order) => order,
): Opening<InternalApplicationState> => ({
  slice: internalApplySlice,
  key: innerOrderFid,
  read: async () => ({ order: prepare(await readTransferApplication(innerOrderFid)) }),
  lock: centerLock('内部申请单', innerOrderFid),
  isEditable: ({ order }) => isAwaitingAudit(order) || isAwaitingReply(order) || isToAgree(order),
  wasEditable: innerOrderStateCode === 1 || innerOrderStateCode === 3,
});
