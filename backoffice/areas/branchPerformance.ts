import { cents, percent } from '../amounts';
import { type Handler, inAskedOrder, PAGE, page, takes } from '../area';
import { numbersIn } from '../documents';
import { periodsOf } from '../periods';
import { branchNames } from '../reportDivisions';
import { type Sales, salesOf } from '../sales';
import { orderPrice, profitRate, targetAfter, withCouponPrice, withoutTax } from '../salesFigures';
import { HEAD_OFFICE, SHOPS } from '../seed/documents';
import { memberFigures } from './members/money';

/** Each figure, with the names of its target and of the reached share. */
const MEASURES: { figure: string; target: string; rate: string; of: (sales: Sales) => number }[] = [
  {
    figure: 'receiptMoney',
    target: 'receiptMoneyTarget',
    rate: 'receiptCompleteRate',
    of: ({ saleMoney }) => saleMoney,
  },
  { figure: 'profit', target: 'profitTarget', rate: 'profitCompleteRate', of: ({ saleProfit }) => saleProfit },
  {
    figure: 'itemDifferenceProfit',
    target: 'itemDifferenceProfitTarget',
    rate: 'itemDifferenceProfitCompleteRate',
    of: ({ distributionProfit }) => cents(distributionProfit),
  },
  {
    figure: 'branchTransferNewCardCount',
    target: 'branchTransferNewCardTarget',
    rate: 'branchTransferNewCardRate',
    of: ({ newCardCount }) => newCardCount,
  },
  {
    figure: 'branchTransferOrderCount',
    target: 'branchTransferOrderCountTarget',
    rate: 'branchTransferOrderCountRate',
    of: ({ saleOrderCount }) => saleOrderCount,
  },
  {
    figure: 'branchTransferCardDeposit',
    target: 'branchTransferCardDepositTarget',
    rate: 'branchTransferCardDepositRate',
    of: memberFigures.depositMoney,
  },
];

/** The figures of one branch, or of all, with its targets. */
function performance(sales: Sales, before: Sales): Record<string, number> {
  const measured = MEASURES.flatMap(({ figure, target, rate, of }) => [
    [figure, of(sales)],
    [target, cents(targetAfter(of(before)))],
    [rate, percent(of(sales), targetAfter(of(before)))],
  ]);
  const moneyTarget = targetAfter(before.saleMoney);
  const [withCoupons, untaxed] = [withCouponPrice(sales), cents(withoutTax(sales))];
  return {
    ...Object.fromEntries(measured),
    receiptCouponShareMoney: withCoupons,
    receiptCouponShareCompleteRate: percent(withCoupons, moneyTarget),
    orderNoTaxMoney: untaxed,
    orderNoTaxCompleteRate: percent(untaxed, moneyTarget),
    orderPrice: orderPrice(sales),
    saleProfitRate: profitRate(sales),
  };
}

/** Branches compared with their targets. Head office, which sells nothing, stands for all shops. */
const summary = takes(
  ['branchNums', 'dateFrom', 'dateTo', 'dateType', 'sortField', 'sortType', ...PAGE],
  ({ body }, world) => {
    const { days, earlier } = periodsOf({ ...body, dateRange: body.dateType });
    const of = (branchNums: number[]) => performance(salesOf(branchNums, days), salesOf(branchNums, earlier));
    const named = numbersIn(body.branchNums);
    const asked = named.includes(HEAD_OFFICE) ? SHOPS : named;
    const totals = Object.fromEntries(Object.entries(of(asked)).map(([key, value]) => [`${key}Sum`, value]));
    const rows = world.branches
      .filter(({ branchNum }) => asked.includes(branchNum))
      .map((branch) => {
        const { branchNum } = branch;
        return { branchNum, ...branchNames(branch), ...of([branchNum]), ...totals };
      });
    return page(inAskedOrder(rows, body), body);
  },
);

export const branchPerformanceCalls: Record<string, Handler> = {
  'POST findBranchBusinessAnalyisSummaryDatas': summary,
};
