import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** Baskets of one kind, in one move or in a whole period. */
export interface BasketMove {
  /** Only set for a single move. */
  basketBorrowOrderFid?: string;
  createTime?: string;
  containerName: string;
  itemName?: string;
  inputStock?: number;
  outputStock?: number;
  unitPrice?: number;
  inputMoney?: number;
  outputMoney?: number;
  memo?: string;
}

export interface BasketReport {
  items?: BasketMove[];
  totalInputStock?: number;
  totalOutputStock?: number;
  totalInputMoney?: number;
  totalOutputMoney?: number;
}

interface ReportQuery extends Paging {
  keyWord: string;
  systemBookCode: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  dateFrom: string;
  dateTo: string;
  dcBranchNum: number;
  /** Absent for both. */
  inputOrOutput?: '进项' | '出项';
  /** Leaves out cancelled moves and their cancellations. Only for single moves. */
  filterAntiCopyOrder?: boolean;
}

const report = backOffice('/vireon-center/v2/report', 'content');
export const getBasketSOrder = {
  summary: report.get<BasketReport | undefined, ReportQuery>('/getStatisticsSummary'),
  detail: report.get<BasketReport | undefined, ReportQuery>('/getStatisticsDetail'),
};
export type BasketTab = keyof typeof getBasketSOrder;

type Figure = readonly [label: string, value: number | string];

const minus = (one: number | undefined, other: number | undefined): number => difference(one ?? 0, other ?? 0);
/** Returns a figure whose plus means that the store has received baskets. */
const moved = (got: string, gave: string, change: number): Figure =>
  change > 0 ? [got, `+${change}`] : [gave, change];

/** Returns the number and the value of a row's baskets. */
export function figuresOf(tab: BasketTab, move: BasketMove): { quantity: Figure; money: Figure } {
  if (tab === 'summary')
    return {
      quantity: [$t({ defaultMessage: '在库数量：' }), minus(move.inputStock, move.outputStock)],
      money: [$t({ defaultMessage: '在库金额：' }), minus(move.inputMoney, move.outputMoney)],
    };
  return {
    quantity: moved(
      $t({ defaultMessage: '收到数量：' }),
      $t({ defaultMessage: '归还数量：' }),
      minus(move.outputStock, move.inputStock),
    ),
    money: moved(
      $t({ defaultMessage: '收到金额：' }),
      $t({ defaultMessage: '归还金额：' }),
      minus(move.outputMoney, move.inputMoney),
    ),
  };
}

/** Returns the totals of the report for a tab. */
export function totalsOf(
  tab: BasketTab,
  { totalInputStock = 0, totalOutputStock = 0, ...totals }: BasketReport,
): Figure[] {
  const { totalInputMoney = 0, totalOutputMoney = 0 } = totals;
  if (tab === 'summary')
    return [
      [$t({ defaultMessage: '在库数量：' }), minus(totalInputStock, totalOutputStock)],
      [$t({ defaultMessage: '在库金额：' }), minus(totalInputMoney, totalOutputMoney)],
    ];
  return [
    [$t({ defaultMessage: '进项数量：' }), totalInputStock],
    [$t({ defaultMessage: '进项金额：' }), totalInputMoney],
    [$t({ defaultMessage: '出项数量：' }), totalOutputStock],
    [$t({ defaultMessage: '出项金额：' }), totalOutputMoney],
  ];
}
