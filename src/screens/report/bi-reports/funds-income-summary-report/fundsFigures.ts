import type { FundsFigure } from '#/screens/report/bi-reports/branchMoney';
import { $t } from '#/services/text/intl';

export type FundsType = '收入金额' | '支出金额';

interface NamedFigure {
  name: string;
  key: FundsFigure;
}

/** The income or the expenses of a branch, with their parts. */
interface FundsSide extends NamedFigure {
  parts: readonly NamedFigure[];
}

/** Branches with a shared account have no top-ups and withdrawals of their own. */
export const fundsSides = (isAlone: boolean): Record<FundsType, FundsSide> => ({
  收入金额: {
    name: $t({ defaultMessage: '收入金额' }),
    key: 'paymentReceiveMoney',
    parts: [
      ...(isAlone ? [{ name: $t({ defaultMessage: '充值' }), key: 'cardInputMoney' as const }] : []),
      { name: $t({ defaultMessage: '营业款(回加盟商资金户)' }), key: 'yingyeMoney' },
      { name: $t({ defaultMessage: '营业款(委托代收)' }), key: 'yingyeWeituoMoney' },
    ],
  },
  支出金额: {
    name: $t({ defaultMessage: '支出金额' }),
    key: 'paymentPaidMoney',
    parts: [
      { name: $t({ defaultMessage: '商品费用' }), key: 'paidMoneyItem' },
      { name: $t({ defaultMessage: '储值卡支出' }), key: 'paidMoneyCard' },
      { name: $t({ defaultMessage: '业务费用' }), key: 'paidMoneyYewu' },
      ...(isAlone ? [{ name: $t({ defaultMessage: '提现' }), key: 'payOutMoney' as const }] : []),
    ],
  },
});
