import { memberCenter, ofSomeBranches } from '#/trade/report/memberCalls';

interface Branches {
  branch_ids: readonly number[];
}

/** Reads the balance of all cards of the branches' members. */
export const cardSumBalance = ofSomeBranches(
  memberCenter.post<{ balance_money?: number | null } | undefined, Branches>('statistic.card.sumbalance'),
  undefined,
);
/** Reads the number of the branches' members. */
export const customerSumTotal = ofSomeBranches(
  memberCenter.post<{ customer_count?: number | null } | undefined, Branches>('statistic.customer.sumtotal'),
  undefined,
);
