import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** Something that has changed what a client has. */
export interface BalanceFlowEntry {
  /** The document behind it. */
  orderFid: string;
  operationType: string;
  operationTime: string;
  /** Stands before the money. */
  symbol?: string;
  operationMoney: number;
  /** What the client had afterwards. */
  accountBalance: number;
  orderMoney?: number;
  memo?: string;
}

export interface BalanceFlow {
  /** What the client had before. */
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
