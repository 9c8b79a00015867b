import dayjs from 'dayjs';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { StateTag } from '#/documents/DocumentRow';
import type { SavedKind } from '#/documents/savedKind';
import { type FundReceiptOrder, getUncheckedReceiptOrders } from '#/services/fund/fundPaymentService';
import { serverNow } from '#/services/http/serverClock';
import { openAddress, openLate, sureAddress } from '#/services/platform/openAddress';
import { fundRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { bankRecharge, type RechargeAccount } from '#/trade/fund/account/abcRechargeService';
import { beginAnew } from '#/trade/fund/beginAnew';
import { accountRechargeSlice, type NewRecharge, type RechargeOrderState } from '#/trade/fund/requestDrafts';

const RECHARGE_STATE = (): Record<string, string> => ({
  CREATED: $t({ defaultMessage: '制单' }),
  AUDITED: $t({ defaultMessage: '审核', description: 'state' }),
  CANCELED: $t({ defaultMessage: '作废', description: 'state' }),
  CONFIRMED: $t({ defaultMessage: '冻结' }),
  VERIFYING: $t({ defaultMessage: '核销中' }),
  VERIFIED: $t({ defaultMessage: '已核销' }),
});

interface PayState {
  labelType: StateTag['type'];
  label: string;
  /** The order can still be paid. */
  realWaiting: boolean;
}

/** Returns the state of a recharge, by its state, payment and deadline. */
export function getPayState(
  { state = '', pay_state, deadline }: Pick<FundReceiptOrder, 'state' | 'pay_state' | 'deadline'>,
  now = serverNow(),
): PayState {
  const isOver = !!deadline && dayjs(deadline).valueOf() < now;
  const waits = (realWaiting: boolean): PayState => ({
    labelType: 'warning',
    label: $t({ defaultMessage: '等待付款' }),
    realWaiting,
  });
  if (state === 'CANCELED' || (state === 'CREATED' && isOver))
    return { labelType: 'error', label: $t({ defaultMessage: '交易关闭' }), realWaiting: false };
  // A paid order stays open until the money is booked.
  if (state === 'CREATED' && (pay_state === 'SUCCESS' || pay_state === 'FAILED')) return waits(false);
  if (state === 'CREATED' && deadline) return waits(true);
  if (state === 'AUDITED')
    return { labelType: 'process', label: $t({ defaultMessage: '交易成功' }), realWaiting: false };
  return { labelType: 'warning', label: RECHARGE_STATE()[state] ?? '', realWaiting: false };
}

const padded = (count: number): string => String(count).padStart(2, '0');

/** Returns how long an order can still be paid: "0天23小时05分". */
export function timeToPay(deadline: string, now = serverNow()): string {
  const minutes = Math.max(0, Math.floor((dayjs(deadline).valueOf() - now) / 60_000));
  return $t(
    { defaultMessage: '{days}天{hours}小时{minutes}分' },
    {
      days: Math.floor(minutes / 1440),
      hours: padded(Math.floor(minutes / 60) % 24),
      minutes: padded(minutes % 60),
    },
  );
}

/** Opens the bank's page that takes the money, if there is one. */
export async function openPaymentPage(url: string | undefined): Promise<void> {
  if (!url || (await openLate(sureAddress(url)))) return;
  const open = { text: $t({ defaultMessage: '打开付款页面' }), onPress: () => void openAddress(url) };
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '付款页面会在新窗口打开，付款后请回到这里' }), [
    open,
  ]);
}

/** Returns why the user may not recharge accounts; undefined if they may. */
export const rechargeRefusal = (): string | undefined =>
  may(fundRight('账户充值充值')) ? undefined : $t({ defaultMessage: '无账户充值权限，请联系管理员处理' });

/** Begins a recharge of an account. Returns the last one instead while its outcome is unknown. */
export const beginAccountRecharge = (account: RechargeAccount): Promise<NewRecharge | undefined> =>
  beginAnew(
    accountRechargeKind,
    accountRechargeSlice,
    { account, total_amount: 0, desc: '' },
    (last) => last.account.id === account.id,
  );

/** The recharge orders of the user's shop. */
export const findRecharges = (query: { id?: string; business_type?: string } = {}): Promise<FundReceiptOrder[]> =>
  getUncheckedReceiptOrders({ ...query, abc_recharge: true });

/** Makes a recharge order once. After a lost reply it is looked for by account, amount and remark, unless void. */
export const accountRechargeKind: SavedKind<RechargeOrderState, Awaited<ReturnType<typeof bankRecharge>>> = {
  number: member('number'),
  savesOnce: true,
  checks: [
    rechargeRefusal,
    ({ record }) => (record.total_amount > 0 ? undefined : $t({ defaultMessage: '请填写充值金额' })),
  ],
  send: ({ record: { account, total_amount, desc } }) =>
    bankRecharge({ total_amount, src_account_id: account.id, desc }),
  judge(reply) {
    if (reply?.order_id) return true;
    Toast.info($t({ defaultMessage: '充值没有返回单号' }));
    return false;
  },
  numberIn: (reply) => reply?.order_id,
  async find({ record: { account, total_amount, desc } }) {
    const sent = { src_account_name: account.name, total_amount, description: desc };
    const valid = (await findRecharges()).filter(({ state }) => state !== 'CANCELED');
    return alike(valid, 'id', sent, 'create_by_name');
  },
};
