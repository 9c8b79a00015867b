import dayjs from 'dayjs';
import { choose, confirm } from '#/components/overlay/ask';
import { pickStorehouse } from '#/components/picker/pickers';
import type { Check, SavedKind } from '#/documents/saveDocument';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getStorehouses } from '#/services/branch/branches';
import { showLotNumber } from '#/services/goods/isLotItem';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isReplied } from '#/trade/transfer/application/applicationDocument';
import { applicationKind } from '#/trade/transfer/application/applicationKind';
import {
  approveAndProcess,
  approveTransferApplication,
  processTransferApplication,
} from '#/trade/transfer/application/innerOrderService';
import type { ApplicationState, InnerOrder, InnerOrderLine } from '#/trade/transfer/application/internalApply';

/** More storehouses than a sheet can hold are searched on a screen. */
const SHEET = 10;

/** What the answer is called: a replied application is agreed to, any other is replied to. */
export const answerName = (order: InnerOrder): string =>
  isReplied(order) ? $t({ defaultMessage: '同意' }) : $t({ defaultMessage: '批复' });

/** Goods that come back go into a storehouse of the centre, unless a reply only says that they may. */
export const asksForStorehouse = (order: InnerOrder, noInOutOrder: boolean): boolean =>
  order.innerOrderType === '退货申请' && (isReplied(order) || !noInOutOrder);

async function chooseStorehouse({ outBranchNum }: InnerOrder): Promise<number | undefined> {
  const storehouses = await getStorehouses(outBranchNum);
  if (storehouses.length > SHEET) return (await pickStorehouse({ branchNum: outBranchNum }))?.value;
  return choose(
    $t({ defaultMessage: '选择调入仓库' }),
    storehouses.map(({ storehouseNum, storehouseName }) => ({ value: storehouseNum, label: storehouseName })),
  );
}

export interface Answer {
  order: InnerOrder;
  storehouseNum?: number;
}

/** Asks what an answer needs. Resolves to nothing where the user has stopped. */
export async function prepareAnswer(order: InnerOrder): Promise<Answer | undefined> {
  const asks = asksForStorehouse(order, getSession().setting.innerOrderReturnReplyNoInOutOrder);
  const storehouseNum = asks ? await chooseStorehouse(order) : undefined;
  if (asks && storehouseNum === undefined) return undefined;
  const title = $t({ defaultMessage: '{answer}申请单' }, { answer: answerName(order) });
  const agrees = await confirm($t({ defaultMessage: '请确认是否{title}?' }, { title }), { title, type: 'process' });
  return agrees ? { order, storehouseNum } : undefined;
}

/** Sends the answer that the state of the application calls for. */
export function sendAnswer({ order, storehouseNum }: Answer): Promise<void> {
  if (isReplied(order)) {
    // A line without a storehouse holds 0, which would be sent as one.
    const innerOrderDetails = order.innerOrderDetails.map((line) => ({
      ...line,
      innerOrderDetailStockNum: line.innerOrderDetailStockNum || (storehouseNum ?? 0),
    }));
    return processTransferApplication({ ...order, innerOrderDetails }, storehouseNum ?? 0);
  }
  return storehouseNum === undefined ? approveTransferApplication(order) : approveAndProcess(order, storehouseNum);
}

const costModeOf = ({ posItemCostMode, itemCostMode }: InnerOrderLine) => posItemCostMode ?? itemCostMode;

/** Goods that the centre alone keeps by lot get one by the time of the audit. */
export function withCentreLots(order: InnerOrder, now = dayjs()): InnerOrder {
  const lot = now.format('YYYYMMDDHHmmss');
  return {
    ...order,
    innerOrderDetails: order.innerOrderDetails.map((line) =>
      costModeOf(line) === '中心手工指定' && !line.innerOrderDetailLotNumber
        ? { ...line, innerOrderDetailLotNumber: lot }
        : line,
    ),
  };
}

const fillsLots: Check<ApplicationState> = ({ order }, { audit }) => {
  const fills = audit && order.innerOrderType === '直调申请' && getSession().setting.innerOrderReplyCenterOutInOrder;
  return !fills || { doc: { order: withCentreLots(order) }, next: 'goOn' };
};

const hasLots: Check<ApplicationState> = ({ order }) => {
  const line = order.innerOrderDetails.find(
    (each) => showLotNumber(costModeOf(each)) && !each.innerOrderDetailLotNumber,
  );
  return !line || $t({ defaultMessage: '商品{itemName}批次号为空' }, { itemName: line.innerOrderDetailName });
};

/** How the centre saves and audits an application for a shop. */
export const centreKind: SavedKind<ApplicationState, InnerOrder> = {
  ...applicationKind,
  checks: [fillsLots, hasLots, asksFirst(() => $t({ defaultMessage: '申请单' }))],
};
