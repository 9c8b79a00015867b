import type { Fact } from '#/documents/DocumentRow';
import { signatures } from '#/documents/signatures';
import type { Attempt } from '#/services/documents/orderFields';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** What bookings, sales and returns have in common. In lists they have no lines. */
export interface ClientDocument {
  branchNum: number;
  clientFid: string;
  clientName: string;
  /** The client's. */
  regionNum?: number;
  storehouseNum: number;
  storehouseName: string;
  /** 1 is pending. What the others say depends on the kind. */
  state: { stateCode: number; stateName: string };
  orderCreator: string;
  orderCreateTime: string;
  orderAuditor: string;
  orderAuditTime: string;
  /** The salesman, and his number where he was chosen here. */
  orderSeller: string;
  employeeNum?: number;
  orderMemo: string;
  uuid?: string;
  attempt?: Attempt;
  details: WholesaleLine[];
}

/** A new document, before anybody is chosen for it. */
export const noDocument: ClientDocument = {
  branchNum: 0,
  clientFid: '',
  clientName: '',
  storehouseNum: 0,
  storehouseName: '',
  state: { stateCode: 1, stateName: '制单' },
  orderCreator: '',
  orderCreateTime: '',
  orderAuditor: '',
  orderAuditTime: '',
  orderSeller: '',
  orderMemo: '',
  details: [],
};

/** Whose document it is, and who has made and audited it, as lists say it. */
export const clientFacts = (order: ClientDocument): Fact[] => [
  [$t({ defaultMessage: '客户：' }), order.clientName],
  ...signatures({ ...order, orderState: order.state.stateCode }),
];
