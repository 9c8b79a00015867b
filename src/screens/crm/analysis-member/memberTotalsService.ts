import { backOffice } from '#/services/http/calls';

const statistic = backOffice('/dorvik/api/quorix.crm.business.statistic.', 'data');

interface Branches {
  /** By the ids of the user centre. */
  branch_ids: readonly number[];
}

/** What lies on all cards of the branches' members. */
export const cardSumBalance = statistic.post<{ balance_money?: number } | undefined, Branches>('card.sumbalance');
/** How many members the branches have. */
export const customerSumTotal = statistic.post<{ customer_count?: number } | undefined, Branches>('customer.sumtotal');
