import { memberCenter, ofSomeBranches } from '#/trade/report/memberCalls';

interface Branches {
  branch_ids: readonly number[];
}

/** What lies on all cards of the branches' members. */
export const cardSumBalance = ofSomeBranches(
  memberCenter.post<{ balance_money?: number | null } | undefined, Branches>('statistic.card.sumbalance'),
  undefined,
);
/** How many members the branches have. */
export const customerSumTotal = ofSomeBranches(
  memberCenter.post<{ customer_count?: number | null } | undefined, Branches>('statistic.customer.sumtotal'),
  undefined,
);
