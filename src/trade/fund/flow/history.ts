import { type FlowHistoryDay, type FlowHistoryEntry, getNewAccountsRecordPage } from '#/services/fund/fundFlowService';
import { money, signOf } from '#/services/fund/money';
import { flowBalanceAppIds } from '#/services/platform/buildConfig';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Flow, FlowQuestion } from '#/trade/fund/flow/flow';
import { flowTime } from '#/trade/fund/flow/flowRows';

export type FlowHistory = NonNullable<Awaited<ReturnType<typeof getNewAccountsRecordPage>>>;

/** Reads a page of the fund server's history, by day. */
export const findHistory = async ({
  app_id,
  out_sub_id,
  page,
  limit,
  start,
  end,
  kind,
}: FlowQuestion): Promise<FlowHistory> =>
  (await getNewAccountsRecordPage({
    app_id,
    out_sub_id,
    page,
    size: limit,
    date_start: `${start} 00:00:00`,
    date_end: `${end} 23:59:59`,
    order_type: kind ?? null,
  })) ?? {};

/** Where a flow is shown: the list of all accounts, or the details of one. */
export type HistoryPlace = 'list' | 'account';

/** At this channel, and in the details of any account, companies see the balance after a flow only by agreement. */
const CLOSED_CHANNEL = '一账通-中信';

function historyFlow(entry: FlowHistoryEntry, place: HistoryPlace): Flow {
  const { order_type, order_time, total_amount, balance, channel_name, memo } = entry;
  const isOpen = place === 'list' && channel_name !== CLOSED_CHANNEL;
  const seesBalance = isOpen || flowBalanceAppIds.includes(getSession().user.appId);
  const hasBalance = balance !== null && balance !== undefined;
  const isIncome = signOf(total_amount) > 0;
  return {
    title: order_type,
    time: flowTime(order_time),
    balance:
      seesBalance && hasBalance ? $t({ defaultMessage: '余额 {amount}' }, { amount: money(balance) }) : undefined,
    amount: `${isIncome ? '+' : ''}${money(total_amount)}`,
    color: isIncome ? 'in' : 'out',
    memo: (isOpen && memo) || undefined,
    record: {
      usual: {
        amount: total_amount,
        create_date: order_time,
        trade_type: order_type,
        memo,
        direction: isIncome ? '入账' : '出账',
      },
    },
  };
}

/** The heading of a day, or a flow. */
export type HistoryRow = { key: string; day: FlowHistoryDay } | (Flow & { key: string });

/**
 * The rows of a page. Each day has a heading, also without flows, as a page with fewer rows than days would end the
 * list.
 */
export const historyRows = (days: readonly FlowHistoryDay[] | undefined, place: HistoryPlace): HistoryRow[] =>
  (days ?? []).flatMap((day) => [
    { key: day.order_date, day },
    ...(day.details ?? []).map((entry, at) => ({ ...historyFlow(entry, place), key: `${day.order_date} ${at}` })),
  ]);
