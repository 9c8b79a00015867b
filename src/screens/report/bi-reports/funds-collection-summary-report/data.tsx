import { BiBranchList } from '#/screens/report/bi-reports/BiBranchList';
import { aboutBranch } from '#/screens/report/bi-reports/branchMoney';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Shows due, deducted and received takings. */
const FundsCollection = ({ navigation }: ScreenProps) => (
  <BiBranchList
    title={$t({ defaultMessage: '门店回款明细' })}
    formulas={[
      $t({ defaultMessage: '实收金额=清分应收金额+非清分应收金额-扣款项' }),
      $t({ defaultMessage: '收款差异=实收金额-银行卡实收' }),
    ]}
    summary={(totals) => ({
      head: { name: $t({ defaultMessage: '总实收金额' }), value: totals.paymentReceiveSum },
      rate: { name: $t({ defaultMessage: '实收率' }), value: totals.paymentReceiveRate },
      figures: [
        { name: $t({ defaultMessage: '总应收金额' }), value: totals.paymentMoneySum },
        { name: $t({ defaultMessage: '总扣款项' }), value: totals.feeMoneySum },
      ],
    })}
    card={(branch, asked) => {
      const onPress = () =>
        navigation.navigate('report/bi-reports/funds-collection-summary-report/list', {
          defaultQuery: aboutBranch(asked, branch),
        });
      return {
        amount: 'paymentReceive',
        lines: [
          { name: $t({ defaultMessage: '应收金额' }), value: branch.paymentMoney, onPress },
          { name: $t({ defaultMessage: '扣款项' }), value: branch.feeMoney, onPress },
        ],
      };
    }}
  />
);

export const StackScreen = defineScreen({
  name: 'report/bi-reports/funds-collection-summary-report/data',
  component: FundsCollection,
  options: { title: $t({ defaultMessage: '资金回款明细报表' }) },
});
