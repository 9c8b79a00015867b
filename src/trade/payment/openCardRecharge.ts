import { findAccount, getReadSettings } from '#/services/fund/fundAccountService';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

/** Opens the bank cards for recharging a fund account. */
export async function openCardRecharge(accountId: string): Promise<void> {
  const [order, settings] = await Promise.all([findAccount(accountId), getReadSettings(accountId)]);
  if (!order) throw new Error($t({ defaultMessage: '未找到付款账户，无法绑卡充值' }));
  navigate('fund/accounts/recharge', { order, merchant_no: settings?.merchant_no, user_id: settings?.user_id });
}
