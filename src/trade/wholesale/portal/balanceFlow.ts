import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** A change of a client's balance. */
export interface BalanceFlowEntry {
  /** The document that caused the change. */
  orderFid: string;
  operationType: string;
  operationTime: string;
  /** The sign before the amount. */
  symbol?: string;
  operationMoney: number;
  /** The balance after the change. */
  accountBalance: number;
  orderMoney?: number;
  memo?: string;
}

export interface BalanceFlow {
  /** The balance before the first change. */
  clientBalanceFlow?: { accountBalance?: number };
  clientBalanceFlows?: BalanceFlowEntry[];
}

interface FlowQuery extends Paging {
  dateFrom: string;
  dateTo: string;
  branchNum: number;
  clientFid: string;
  page: true;
}
export const getWholesaleBlanceOrders = whs.post<BalanceFlow | undefined, FlowQuery>('client.findbalanceflow');
