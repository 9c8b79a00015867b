import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { byBranch, byDate } from '#/trade/report/groups';
import { amount, count } from '#/trade/report/measures';
import type { Report, ReportColumn } from '#/trade/report/report';

const money = (key: string, name: string): ReportColumn => amount(key, name, { hasCommas: false });

/**
 * The report about deposits to members' cards and payments with them, by branch and by day. Each screen names the
 * groups itself.
 */
export const memberAnalysis = (branch?: string, date?: string): Report => ({
  name: 'newApi/memberAnalysis',
  columns: [
    count('newCardNum', $t({ defaultMessage: '发卡数' })),
    count('depositCustNum', $t({ defaultMessage: '首存会员数' })),
    money('consumeMoney', $t({ defaultMessage: '消费金额' })),
    money('consumeCapitalMoney', $t({ defaultMessage: '本金消费金额' })),
    money('consumePresentMoney', $t({ defaultMessage: '赠金消费金额' })),
    money('depositCash', $t({ defaultMessage: '付款金额' })),
    money('onlineCRMDepositCash', $t({ defaultMessage: '线上付款金额' })),
    money('depositMoney', $t({ defaultMessage: '存款金额' })),
    money('onlineCRMDepositMoney', $t({ defaultMessage: '线上存款金额' })),
    count('returnCardCount', $t({ defaultMessage: '退卡数' })),
    count('changeEleCardCount', $t({ defaultMessage: '绑卡数' })),
    money('changeDepositMoney', $t({ defaultMessage: '零钱包存入' })),
    money('changeConsumeMoney', $t({ defaultMessage: '零钱包消费' })),
  ],
  groups: [
    byBranch({ ...(branch && { title: branch }), params: undefined, goal: true }),
    byDate('date', { ...(date && { title: date }), goal: true }),
  ],
  params: { vioReport: 'TRUE', isICCardOnline: getSession().setting.enableIcCardOnline ? 'TRUE' : 'FALSE' },
});
