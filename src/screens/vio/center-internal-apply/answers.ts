import dayjs from 'dayjs';
import { choose, confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { pickStorehouse } from '#/components/picker/pickers';
import { confirmKnowing } from '#/documents/auditQuestion';
import { pricesFit } from '#/documents/pricesFit';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Step } from '#/documents/steps';
import { goodsNamed } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { readStorehouses } from '#/services/branch/branches';
import { showLotNumber } from '#/services/goods/isLotItem';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  applicationPrice,
  isAwaitingReply,
  isReplied,
  undecidedLines,
} from '#/trade/transfer/application/applicationDocument';
import { applicationKind, appliedGoods } from '#/trade/transfer/application/applicationKind';
import {
  approveAndProcess,
  approveTransferApplication,
  backOrder,
  processTransferApplication,
  rejectTransferApplication,
} from '#/trade/transfer/application/innerOrderService';
import {
  asOrderLine,
  type InnerOrder,
  type InnerOrderLine,
  type InternalApplicationState,
} from '#/trade/transfer/application/internalApply';

/** More storehouses than these are chosen on a screen with a search, not in a sheet. */
const SHEET = 10;

/** Returns the name of the answer: the approval of a replied application, or the reply to any other. */
const answerName = (order: InnerOrder): string =>
  isReplied(order) ? $t({ defaultMessage: '同意' }) : $t({ defaultMessage: '批复' });

/** Whether the returned goods need a storehouse of the centre. A reply that only allows the return needs none. */
const asksForStorehouse = (order: InnerOrder, noInOutOrder: boolean): boolean =>
  order.innerOrderType === '退货申请' && (isReplied(order) || !noInOutOrder);

async function chooseStorehouse({ outBranchNum }: InnerOrder): Promise<number | undefined> {
  const storehouses = await readStorehouses(outBranchNum);
  if (storehouses.length > SHEET) return (await pickStorehouse({ branchNum: outBranchNum }))?.value;
  return choose(
    $t({ defaultMessage: '选择调入仓库' }),
    storehouses.map(({ storehouseNum, storehouseName }) => ({ value: storehouseNum, label: storehouseName })),
  );
}

/** An application with the storehouse that receives its goods. */
interface AnsweredApplication {
  order: InnerOrder;
  storehouseNum?: number;
}
const isApproved = ({ innerOrderDetailAuditQty }: InnerOrderLine): boolean => !!innerOrderDetailAuditQty;

/**
 * Asks for the data of an answer, which may open a screen to choose a storehouse. Resolves to undefined if the user
 * cancels.
 */
export async function prepareAnswer(order: InnerOrder): Promise<AnsweredApplication | undefined> {
  if (!order.innerOrderDetails.some(isApproved)) return void Modal.error($t({ defaultMessage: '商品数量不可全为0' }));
  if (!asksForStorehouse(order, getSession().setting.innerOrderReturnReplyNoInOutOrder)) return { order };
  const storehouseNum = await chooseStorehouse(order);
  return storehouseNum === undefined ? undefined : { order, storehouseNum };
}

/** Only a reply has prices that can be typed. */
const hasPrices = pricesFit(
  ({ order }: AnsweredApplication) => applicationPrice(order),
  ({ order }) =>
    (isAwaitingReply(order) ? order.innerOrderDetails : [])
      .filter(isApproved)
      .map(({ innerOrderDetailName: itemName, innerOrderDetailUsePrice: itemPrice }) => ({ itemName, itemPrice })),
);

/** Counts the approved lines in the question. A warning names lines without a decision, as they are answered with 0. */
const asksToAnswer: DocumentCheck<AnsweredApplication, void> = ({ order }) => {
  const title = $t({ defaultMessage: '{answer}申请单' }, { answer: answerName(order) });
  const question = $t({ defaultMessage: '请确认是否{title}?' }, { title });
  const approved = { ...order, innerOrderDetails: order.innerOrderDetails.filter(isApproved) };
  const { warnings = [], ...booked } = appliedGoods({ order: approved });
  const undecided = undecidedLines(order).map(asOrderLine);
  const isLeft =
    undecided.length > 0 &&
    $t({ defaultMessage: '尚未批复，将按不同意处理：{goods}' }, { goods: goodsNamed(undecided) });
  return confirmKnowing(question, { ...booked, warnings: [isLeft, ...warnings] }, { title, type: 'process' });
};

/** Sends the answer that fits the state of the application. */
function sendAnswer({ order, storehouseNum }: AnsweredApplication): Promise<unknown> {
  if (isReplied(order)) {
    // A line without a storehouse holds 0, which would be taken for its number, so it gets the chosen one.
    const innerOrderDetails = order.innerOrderDetails.map((line) => ({
      ...line,
      innerOrderDetailStockNum: line.innerOrderDetailStockNum || (storehouseNum ?? 0),
    }));
    return processTransferApplication({ ...order, innerOrderDetails }, storehouseNum ?? 0);
  }
  return storehouseNum === undefined ? approveTransferApplication(order) : approveAndProcess(order, storehouseNum);
}

/** Returns the centre's answers to an application. `after` is called when one was sent. */
export const answerSteps = (
  order: InnerOrder,
  after: () => void,
): Record<'sendBack' | 'reject' | 'answer', Step<AnsweredApplication>> => ({
  sendBack: {
    text: $t({ defaultMessage: '退回' }),
    isOffered: (answer) => isAwaitingReply(answer.order),
    checks: [() => confirm($t({ defaultMessage: '请确认是否退回申请单?' }))],
    act: ({ order: { innerOrderFid: orderFid, innerOrderApproveMemo: approveMemo } }) =>
      backOrder({ orderFid, approveMemo }),
    after,
  },
  reject: {
    text: $t({ defaultMessage: '拒绝' }),
    isOffered: (answer) => isAwaitingReply(answer.order),
    checks: [() => confirm($t({ defaultMessage: '请确认是否拒绝申请单?' }))],
    act: (answer) => rejectTransferApplication(answer.order),
    after,
  },
  answer: {
    text: answerName(order),
    isOffered: (answer) => isAwaitingReply(answer.order) || isReplied(answer.order),
    checks: [hasPrices, asksToAnswer],
    act: sendAnswer,
    after,
  },
});

const costModeOf = ({ posItemCostMode, itemCostMode }: InnerOrderLine) => posItemCostMode ?? itemCostMode;

/** Adds lots to goods that only the centre keeps by lot, as the audit requires them. */
function withCentreLots(order: InnerOrder): InnerOrder {
  const lot = dayjs().format('YYYYMMDDHHmmss');
  return {
    ...order,
    innerOrderDetails: order.innerOrderDetails.map((line) =>
      costModeOf(line) === '中心手工指定' && !line.innerOrderDetailLotNumber
        ? { ...line, innerOrderDetailLotNumber: lot }
        : line,
    ),
  };
}

const fillsLots: DocumentCheck<InternalApplicationState> = ({ order }, { audit }) => {
  const fills = audit && order.innerOrderType === '直调申请' && getSession().setting.innerOrderReplyCenterOutInOrder;
  return !fills || { doc: { order: withCentreLots(order) }, next: 'goOn' };
};

const hasLots: DocumentCheck<InternalApplicationState> = ({ order }) => {
  const line = order.innerOrderDetails.find(
    (each) => showLotNumber(costModeOf(each)) && !each.innerOrderDetailLotNumber,
  );
  return !line || $t({ defaultMessage: '商品{itemName}批次号为空' }, { itemName: line.innerOrderDetailName });
};

/** The rules by which the centre saves and audits an application for a shop. */
export const centreKind: typeof applicationKind = {
  ...applicationKind,
  checks: [fillsLots, hasLots, asksFirst(() => $t({ defaultMessage: '申请单' }), appliedGoods)],
};
