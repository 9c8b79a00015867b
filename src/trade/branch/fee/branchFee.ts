import dayjs, { type Dayjs } from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

type BranchCostType = 'RENT' | 'WATER_AND_ELECTRIC' | 'SALARY' | 'ADJUST' | 'OTHER';

export const costTypes = (): { value: BranchCostType; label: string }[] => [
  { value: 'RENT', label: $t({ defaultMessage: '房租费用' }) },
  { value: 'WATER_AND_ELECTRIC', label: $t({ defaultMessage: '水电费用' }) },
  { value: 'SALARY', label: $t({ defaultMessage: '工资费用' }) },
  { value: 'ADJUST', label: $t({ defaultMessage: '调整事项' }) },
  { value: 'OTHER', label: $t({ defaultMessage: '其他费用' }) },
];

type Cost = number | null;

/** The costs of a branch in one month. */
export interface BranchFeeMonth {
  /** "YYYYMM". */
  archive_date: string;
  rent_cost?: Cost;
  water_and_electric_cost?: Cost;
  salary_cost?: Cost;
  other_cost?: Cost;
  adjust_option?: { options?: { option_cost?: Cost }[] | null } | null;
}

/** A single cost of a branch, as entered by a user. */
export interface BranchFeeEntry {
  id: number;
  cost_type: BranchCostType;
  /** The reason of an adjustment. */
  cost_adjust_detail?: string;
  cost: number;
  created_by: string;
  created_at: string;
}

export interface NewBranchFee {
  branch_id: number;
  archive_date?: string;
  cost_type?: BranchCostType;
  cost_adjust_detail?: string;
  cost?: number;
}

/** The day of the month from which costs of the last month can no longer be changed. */
const LAST_CALL = 20;

/** Returns the months whose costs can be changed, starting with the current one. */
export function openMonths(now: Dayjs = dayjs(serverNow())): string[] {
  const months = now.date() < LAST_CALL ? [now, now.startOf('month').subtract(1, 'month')] : [now];
  return months.map((month) => month.format('YYYYMM'));
}

/** Returns the months with the open ones first, even if these have no costs yet. */
export function withOpenMonths(months: readonly BranchFeeMonth[], open = openMonths()): BranchFeeMonth[] {
  const known = (month: string) => months.find(({ archive_date }) => archive_date === month);
  return [
    ...open.map((month) => known(month) ?? { archive_date: month }),
    ...months.filter(({ archive_date }) => !open.includes(archive_date)),
  ];
}

export const adjustmentsOf = ({ adjust_option }: BranchFeeMonth): number =>
  sum((adjust_option?.options ?? []).map(({ option_cost }) => option_cost));

export const branchFeeTotal = (month: BranchFeeMonth): number =>
  sum([month.rent_cost, month.water_and_electric_cost, month.salary_cost, month.other_cost, adjustmentsOf(month)]);
