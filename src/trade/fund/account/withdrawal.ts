import { during } from '#/components/overlay/during';
import { alike, holdsSent } from '#/documents/alike';
import { member } from '#/documents/attempt';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { isOver } from '#/documents/lostReply';
import type { SavedKind } from '#/documents/savedKind';
import { timesAround } from '#/services/dates/daysAround';
import {
  type FundAccount,
  type FundWithdrawal,
  findmonthneedappeal,
  getReadBalance,
  getWithDrawRecord,
  queryAppealResult,
  withDrawal,
} from '#/services/fund/fundAccountService';
import { where } from '#/services/fund/fundQuery';
import { wholeCents, yuanOrZero } from '#/services/fund/money';
import { readPages } from '#/services/fund/readPages';
import { $t } from '#/services/text/intl';
import { beginAnew } from '#/trade/fund/beginAnew';
import { isUnsure, type NewWithdrawal, type WithdrawalState, withdrawalSlice } from '#/trade/fund/requestDrafts';

/** Begins a withdrawal of the whole balance. Returns the last one instead while its outcome is unknown. */
export function beginWithdrawal({ id, name, group }: FundAccount, balance: number): Promise<NewWithdrawal | undefined> {
  const available = wholeCents(balance);
  return beginAnew(
    withdrawalKind,
    withdrawalSlice,
    { account: { id, name, group }, available, money: available, remark: '' },
    (last) => last.account.id === id,
  );
}

/** Reads the balance again after a refusal, as somebody else may have withdrawn money. */
export async function renewBalance(): Promise<void> {
  const draft = draftOf(withdrawalSlice);
  const { record } = draft.get();
  const found = await getReadBalance(record.account.id).catch(() => undefined);
  if (!found || draft.get().record !== record) return;
  draft.set({ ...draft.get(), record: { ...record, available: wholeCents(found.withdraw_available_amount ?? 0) } });
}

/** The limit of payment channels for one withdrawal. */
const MOST_AT_ONCE = 20_000_000;
export const mostAtOnce = (): string => $t({ defaultMessage: '通道单笔提现最大支持 2000 万元' });

/** Returns the fault of the amount. */
function withdrawalRefusal({ money, available }: Pick<NewWithdrawal, 'money' | 'available'>): string | undefined {
  if (money > available) return $t({ defaultMessage: '提现金额不能高于账户余额' });
  if (!(money > 0)) return $t({ defaultMessage: '提现金额需大于0' });
  return money > MOST_AT_ONCE ? mostAtOnce() : undefined;
}

/** Stops a new withdrawal while others of this month are under way. The state of each is asked for first. */
async function settleOthers({ record: { account } }: WithdrawalState): Promise<string | undefined> {
  const waiting = await during($t({ defaultMessage: '查询历史单据' }), findmonthneedappeal(account.id));
  if (!waiting.length) return undefined;
  await during(
    $t({ defaultMessage: '存在提现中单据，自动申诉中' }),
    Promise.all(waiting.map((id) => queryAppealResult(id))),
  );
  const left = await during($t({ defaultMessage: '查询成功，发起新的提现' }), findmonthneedappeal(account.id));
  return left.length ? $t({ defaultMessage: '存在提现中的单据，请稍后重试' }) : undefined;
}

/** Reads a page of an account's withdrawals, the latest first. */
export const findWithdrawals = (account: string, page: number, size: number): Promise<FundWithdrawal[]> =>
  getWithDrawRecord({ page, size, query_dtos: [where('account_id', 'EQUAL', account)] });

/** Makes a withdrawal once. After a lost reply it is looked for by account and amount, unless it has failed. */
export const withdrawalKind: SavedKind<WithdrawalState, unknown> = {
  number: member('number'),
  savesOnce: true,
  // The balance is left out, so that an equal withdrawal is recognised after the balance has changed.
  apart: { set: (state) => ({ ...state, record: { ...state.record, available: 0 } }) },
  checks: [
    ({ record }) => withdrawalRefusal(record),
    ({ record: { account, money }, attempt }) =>
      confirmKnowing($t({ defaultMessage: '请确认是否提现?' }), {
        // The user may have pressed only to learn the outcome of the last withdrawal.
        warnings: [
          isUnsure({ attempt }) && isOver(attempt!) && $t({ defaultMessage: '没有查到上次操作的结果，请核对后再继续' }),
        ],
        facts: [
          [$t({ defaultMessage: '账户名称：' }), account.name],
          [$t({ defaultMessage: '金额：' }), yuanOrZero(money)],
        ],
      }),
    settleOthers,
  ],
  send: ({ record: { account, money, remark } }) => withDrawal({ id: account.id, money, remark }),
  async find({ record: { account, money, remark } }, at) {
    const { dateFrom } = timesAround(at);
    const isOlder = ({ operate_at }: FundWithdrawal) => !!operate_at && operate_at < dateFrom;
    const found = await readPages(({ page, size }) => findWithdrawals(account.id, page, size), isOlder);
    return alike(
      found.filter((each) => !isOlder(each)),
      'id',
      (each) => each.state !== 'FAILED' && holdsSent(each, { amount: money, remark }),
      'operate_by_name',
    );
  },
};

const tags = (): Record<string, StateTag> => ({
  WITHDRAWING: { type: 'warning', text: $t({ defaultMessage: '提现中' }) },
  SUCCESS: { type: 'process', text: $t({ defaultMessage: '提现成功' }) },
  FAILED: { type: 'error', text: $t({ defaultMessage: '提现失败' }) },
});
export const withdrawalTag = ({ state = '' }: FundWithdrawal): StateTag => tags()[state] ?? { type: 'error', text: '' };
