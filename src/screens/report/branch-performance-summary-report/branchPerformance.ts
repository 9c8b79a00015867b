import { backOffice } from '#/services/http/calls';
import { paging } from '#/services/http/paging';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import type { TableQuestion } from '#/trade/report/DataTable';
import { amount, average, rate } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';
import { type SortForm, sortForm } from '#/trade/report/reportRequest';
import type { ReportQuery, ReportRecord } from '#/trade/report/reportService';

interface PerformanceForm extends Partial<SortForm> {
  /** Joined by ",". */
  branchNums: string;
  dateFrom: string;
  dateTo: string;
  dateType: string;
  offset: number;
  limit: number;
}

/**
 * Reads the branches. Each row also holds the totals of all requested branches, under the names of the figures and
 * "Sum".
 */
const findBranchPerformance = backOffice('/vireon-report/cloud/v2/report', 'content').postList<
  ReportRecord,
  PerformanceForm
>('/findBranchBusinessAnalyisSummaryDatas', { form: true });

export const getBranchPerformance = (
  { start, end, type, branches }: ReportQuery,
  { page, limit, sort }: TableQuestion,
  isTable: boolean,
) =>
  findBranchPerformance({
    branchNums: branches.map(({ branchNum }) => branchNum).join(),
    dateFrom: start,
    dateTo: end,
    dateType: type,
    ...paging(page, limit),
    ...(isTable && sortForm(sort)),
  });

/** Returns the columns with the results of branches and their targets. */
export function performanceColumns(): ReportColumn[] {
  const profit = costRight('营业成本');
  const distribution = costRight('商品配销毛利');
  return [
    amount('receiptMoneyTarget', $t({ defaultMessage: '营业额指标' })),
    amount('receiptMoney', $t({ defaultMessage: '营业额' })),
    rate('receiptCompleteRate', $t({ defaultMessage: '营业额完成率' })),
    amount('receiptCouponShareMoney', $t({ defaultMessage: '营业额(券售价)' })),
    rate('receiptCouponShareCompleteRate', $t({ defaultMessage: '营业额(券售价)完成率' })),
    amount('orderNoTaxMoney', $t({ defaultMessage: '不含税金额' })),
    rate('orderNoTaxCompleteRate', $t({ defaultMessage: '不含税金额完成率' })),
    amount('profitTarget', $t({ defaultMessage: '营业毛利指标' }), profit),
    amount('profit', $t({ defaultMessage: '营业毛利' }), profit),
    rate('profitCompleteRate', $t({ defaultMessage: '营业毛利完成率' }), profit),
    amount('itemDifferenceProfitTarget', $t({ defaultMessage: '商品配销毛利目标' }), distribution),
    amount('itemDifferenceProfit', $t({ defaultMessage: '商品配销毛利' }), distribution),
    rate('itemDifferenceProfitCompleteRate', $t({ defaultMessage: '商品配销毛利完成率' }), distribution),
    amount('branchTransferNewCardTarget', $t({ defaultMessage: '新增会员数指标' })),
    amount('branchTransferNewCardCount', $t({ defaultMessage: '新增会员数' })),
    rate('branchTransferNewCardRate', $t({ defaultMessage: '新增会员数完成率' })),
    amount('branchTransferOrderCountTarget', $t({ defaultMessage: '客单数指标' })),
    amount('branchTransferOrderCount', $t({ defaultMessage: '客单数' })),
    rate('branchTransferOrderCountRate', $t({ defaultMessage: '客单数完成率' })),
    amount('branchTransferCardDepositTarget', $t({ defaultMessage: '会员存款金额指标' })),
    amount('branchTransferCardDeposit', $t({ defaultMessage: '会员存款金额' })),
    rate('branchTransferCardDepositRate', $t({ defaultMessage: '会员存款金额完成率' })),
    average('orderPrice', $t({ defaultMessage: '客单价' }), { defaultHidden: true, hiddenInSummary: true }),
    // Turnover and rate together would reveal the profit.
    rate('saleProfitRate', $t({ defaultMessage: '营业毛利率' }), { defaultHidden: true, ...profit }),
  ];
}
