import type { SortKey } from '#/components/money/SortedItem';
import { $t } from '#/services/text/intl';
import type { BillSummary } from '#/trade/fund/bill/billsService';

/** The side of the account: the centre, which is owed money, or a branch, which owes it. */
export type BillSide = 'receivable' | 'payable';

interface SummaryCard {
  key: keyof BillSummary;
  /** The label before the first answer, where it differs. */
  early?: string;
  label: string;
}

const cards = (side: BillSide): SummaryCard[] =>
  side === 'receivable'
    ? [
        { key: 'accMoney', early: $t({ defaultMessage: '上期余额' }), label: $t({ defaultMessage: '上期余额(应收)' }) },
        { key: 'dueMoney', label: $t({ defaultMessage: '期内应收金额' }) },
        { key: 'accPeriodMoney', label: $t({ defaultMessage: '期内应收累计' }) },
        { key: 'accNowMoney', label: $t({ defaultMessage: '应收累计' }) },
      ]
    : [
        { key: 'accMoney', early: $t({ defaultMessage: '上期余额' }), label: $t({ defaultMessage: '上期应收' }) },
        { key: 'dueMoney', label: $t({ defaultMessage: '期内应付金额' }) },
        { key: 'accPeriodMoney', label: $t({ defaultMessage: '期内应付累计' }) },
        { key: 'accNowMoney', label: $t({ defaultMessage: '应付累计' }) },
      ];

/** Branches see no running total where the bills are filtered by kind. */
const isShown = (side: BillSide, hasTypes: boolean, isSum: boolean): boolean =>
  !(side === 'payable' && hasTypes && isSum);

/** The figures of the period. Without an answer they are 0; `isEarly` says that nothing was asked yet. */
export const summaryCards = (side: BillSide, hasTypes: boolean, summary?: BillSummary, isEarly = false) =>
  cards(side)
    .filter(({ key }) => isShown(side, hasTypes, key === 'accPeriodMoney'))
    .map(({ key, early, label }) => ({
      key,
      label: (isEarly && early) || label,
      value: summary?.[key] ?? 0,
    }));

/** The figures of one bill. */
export const billColumns = (side: BillSide, hasTypes: boolean): SortKey[] =>
  [
    side === 'receivable'
      ? { key: 'dueMoney', name: $t({ defaultMessage: '应收金额' }) }
      : { key: 'dueMoney', name: $t({ defaultMessage: '应付金额' }) },
    side === 'receivable'
      ? { key: 'actualDueMoney', name: $t({ defaultMessage: '实收金额' }) }
      : { key: 'actualDueMoney', name: $t({ defaultMessage: '实付金额' }) },
    { key: 'discountMoney', name: $t({ defaultMessage: '折扣金额' }) },
    side === 'receivable'
      ? { key: 'accMoney', name: $t({ defaultMessage: '期内应收累计' }) }
      : { key: 'accMoney', name: $t({ defaultMessage: '期内应付累计' }) },
    {
      key: 'centerBranchName',
      name: $t({ defaultMessage: '配送中心' }),
      formatter: (name: unknown) => String(name ?? ''),
    },
  ].filter(({ key }) => isShown(side, hasTypes, key === 'accMoney'));
