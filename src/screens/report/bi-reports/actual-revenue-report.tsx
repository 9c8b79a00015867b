import { BiBranchList } from '#/screens/report/bi-reports/BiBranchList';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Shows the takings after costs and fees. */
const ActualRevenue = () => (
  <BiBranchList
    title={$t({ defaultMessage: '门店实收' })}
    formulas={[$t({ defaultMessage: '实收金额=应收金额-成本类支出-门店费用' })]}
    summary={(totals) => ({
      head: { name: $t({ defaultMessage: '总实收金额' }), value: totals.paymentReceiveSum },
      rate: { name: $t({ defaultMessage: '实收率' }), value: totals.paymentReceiveRate },
      figures: [
        { name: $t({ defaultMessage: '总应收金额' }), value: totals.paymentMoneySum },
        { name: $t({ defaultMessage: '总成本类支出' }), value: totals.costSum },
        { name: $t({ defaultMessage: '总门店费用' }), value: totals.branchFeeSum },
      ],
    })}
    card={() => ({ amount: 'paymentReceive' })}
  />
);

export const StackScreen = defineScreen({
  name: 'report/bi-reports/actual-revenue-report',
  component: ActualRevenue,
  options: { title: $t({ defaultMessage: '门店实收报表' }) },
});
