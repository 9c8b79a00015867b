import { useState } from 'react';
import { DateTab } from '#/components/filter/DateTab';
import { font_color_dark, font_color_grey, vertical_line_color } from '#/components/theme/themeTokens';
import { BiBranchList } from '#/screens/report/bi-reports/BiBranchList';
import type { BranchMoney, MoneyTotals } from '#/screens/report/bi-reports/branchMoney';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type CouponView, permittedViews } from '#/trade/report/profitRights';

/** The figures that include coupons. */
const withCoupons = () => ({
  name: $t({ defaultMessage: '含券' }),
  amount: 'branchCouponProfit' as const,
  net: (totals: MoneyTotals) => totals.branchCouponProfitSum,
  operating: (totals: MoneyTotals) => totals.actualCouponProfitSum,
  lines: (branch: BranchMoney) => [
    { name: $t({ defaultMessage: '门店利润' }), value: branch.branchCouponProfit },
    { name: $t({ defaultMessage: '毛利额含券' }), value: branch.couponProfit },
    {
      name: $t({ defaultMessage: '毛利率含券' }),
      value: branch.couponProfitRate,
      unit: 'fraction' as const,
      parts: [
        { name: $t({ defaultMessage: '收入(含券)' }), value: branch.receiveCouponMoney },
        { name: $t({ defaultMessage: '成本' }), value: branch.cost },
      ],
    },
    { name: $t({ defaultMessage: '补贴收入' }), value: branch.discountCouponReceive },
    { name: $t({ defaultMessage: '营业利润(含券)' }), value: branch.actualCouponProfit },
    { name: $t({ defaultMessage: '门店费用' }), value: branch.branchFee },
    { name: $t({ defaultMessage: '券消费' }), value: branch.couponMoney },
  ],
  formulas: [
    $t({ defaultMessage: '门店利润(含券)=营业利润(含券)-门店费用-券消费' }),
    $t({ defaultMessage: '营业利润(含券)=毛利额(含券)+补贴收入' }),
    $t({ defaultMessage: '毛利额(含券)=收入(含券)-成本' }),
  ],
});

const withoutCoupons = (): Omit<ReturnType<typeof withCoupons>, 'amount'> & { amount: 'branchProfit' } => ({
  name: $t({ defaultMessage: '不含券' }),
  amount: 'branchProfit',
  net: (totals) => totals.branchProfitSum,
  operating: (totals) => totals.actualProfitSum,
  lines: (branch) => [
    { name: $t({ defaultMessage: '门店利润' }), value: branch.branchProfit },
    { name: $t({ defaultMessage: '毛利额不含券' }), value: branch.profit },
    {
      name: $t({ defaultMessage: '毛利率不含券' }),
      value: branch.profitRate,
      unit: 'fraction',
      parts: [
        { name: $t({ defaultMessage: '收入(不含券)' }), value: branch.receiveMoney },
        { name: $t({ defaultMessage: '成本' }), value: branch.cost },
      ],
    },
    { name: $t({ defaultMessage: '补贴收入' }), value: branch.discountReceive },
    { name: $t({ defaultMessage: '营业利润(不含券)' }), value: branch.actualProfit },
    { name: $t({ defaultMessage: '门店费用' }), value: branch.branchFee },
  ],
  formulas: [
    $t({ defaultMessage: '门店利润(不含券)=营业利润(不含券)-门店费用' }),
    $t({ defaultMessage: '营业利润(不含券)=毛利额(不含券)+补贴收入' }),
    $t({ defaultMessage: '毛利额(不含券)=收入(不含券)-成本' }),
  ],
});

const views = { 含券: withCoupons, 不含券: withoutCoupons };

/** Shows the profits of the branches, with or without the cost of coupons. */
function OperatingProfit() {
  const permitted = permittedViews();
  const [chosen, choose] = useState(permitted[0]!);
  const { name, amount, net, operating, lines, formulas } = views[chosen]();
  return (
    <BiBranchList
      title={$t({ defaultMessage: '门店应收' })}
      formulas={formulas}
      summary={(totals) => ({
        head: { name: $t({ defaultMessage: '总门店净利润({view})' }, { view: name }), value: net(totals) },
        rate: { name: $t({ defaultMessage: '利润率' }), value: totals.branchProfitRate },
        figures: [
          { name: $t({ defaultMessage: '总营业利润({view})' }, { view: name }), value: operating(totals) },
          { name: $t({ defaultMessage: '总门店费用' }), value: totals.branchFeeSum },
        ],
      })}
      // All reports about this money get their rows in one order, whichever figure they show.
      groups={(branches) => [
        {
          key: '',
          branches: [...branches].sort((one, other) => Number(other[amount] ?? 0) - Number(one[amount] ?? 0)),
        },
      ]}
      card={(branch) => ({ amount, lines: lines(branch) })}
      extra={
        permitted.length > 1 && (
          <DateTab
            tabs={permitted.map((value) => ({ name: views[value]().name, value }))}
            defaultTabIndex={permitted.indexOf(chosen)}
            onChoose={({ value }) => choose(value as CouponView)}
            styles={onWhite}
          />
        )
      }
    />
  );
}

const onWhite = {
  container: { backgroundColor: vertical_line_color },
  color: font_color_grey,
  activeColor: font_color_dark,
};

export const StackScreen = defineScreen({
  name: 'report/bi-reports/receivable-report',
  component: OperatingProfit,
  options: { title: $t({ defaultMessage: '门店经营利润' }) },
});
