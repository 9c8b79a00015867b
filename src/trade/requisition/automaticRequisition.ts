import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { requestOrderAuto } from '#/trade/requisition/guide';
import { findRecentRequisitions, type ListedRequisition } from '#/trade/requisition/requestOrderService';

/** A requisition that the back office creates by itself. */
export interface AutomaticRequisition {
  branchNum: number;
  outBranchNum: number;
  /** Set when the order of a save without a reply was found. */
  orderFid?: string;
}

const isOwn = ({ orderCreator }: ListedRequisition): boolean => orderCreator === getSession().user.userName;

/**
 * Asks before the order is created, and names the number of today's requisitions, as one may exist from an earlier try.
 */
async function isWanted(order: AutomaticRequisition): Promise<boolean> {
  const today = dayjs().format('YYYY-MM-DD');
  const recent = await findRecentRequisitions(order).catch(() => []);
  const count = recent.filter((each) => isOwn(each) && each.requestOrderCreateTime?.startsWith(today)).length;
  const question = count
    ? $t({ defaultMessage: '您今天已有{count}张要货单，是否再自动生成一张?' }, { count })
    : $t({ defaultMessage: '系统将直接生成一张要货单，是否继续?' });
  return confirm(question, { title: $t({ defaultMessage: '自动生成要货单' }) });
}

/**
 * How an automatic requisition is created. It has no request id: after a lost reply it is found among the user's latest
 * orders.
 */
export const automaticRequisitionKind: SavedKind<AutomaticRequisition, unknown> = {
  number: member('orderFid'),
  checks: [isWanted],
  send: requestOrderAuto,
  find: async (order, at) => alike(await findRecentRequisitions(order, at), 'orderFid', {}, 'orderCreator'),
  savesOnce: true,
};
