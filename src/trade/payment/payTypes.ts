import type { FundPayType } from '#/services/fund/fundPaymentService';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';

export interface PayOption {
  value: FundPayType;
  label: string;
}

/**
 * Returns the names of the ways to pay. `transferBalance` is "****" for users who may not see it, and undefined if
 * unknown.
 */
const labels = (transferBalance?: number | '****'): Record<string, string> => ({
  ALI: $t({ defaultMessage: '支付宝' }),
  WX: $t({ defaultMessage: '微信' }),
  BALANCE: $t({ defaultMessage: '余额' }),
  BALANCE_CENTER: $t({ defaultMessage: '总部余额转账' }),
  RECHARGE_BRANCH: $t({ defaultMessage: '充值转账' }),
  BALANCE_BRANCH: $t({ defaultMessage: '门店余额转账' }),
  RECHARGE: $t({ defaultMessage: '银行卡转账支付' }),
  TRANSFER: $t({ defaultMessage: '资金账户余额支付(剩余￥{balance})' }, { balance: moneyText(transferBalance) }),
});

/** Returns the offered ways to pay that the app knows, in the server's order. */
export function payOptions(offered: readonly FundPayType[], transferBalance?: number | '****'): PayOption[] {
  const known = labels(transferBalance);
  return offered.flatMap((value) => (value in known ? { value, label: known[value]! } : []));
}

/** The ways to pay from the paying fund account, which needs enough money. */
const FROM_ACCOUNT: FundPayType[] = ['BALANCE', 'BALANCE_CENTER', 'BALANCE_BRANCH', 'TRANSFER'];
export const comesFromAccount = (payType: FundPayType): boolean => FROM_ACCOUNT.includes(payType);
