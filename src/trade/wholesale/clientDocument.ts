import type { Fact } from '#/documents/DocumentRow';
import { signatures } from '#/documents/signatures';
import type { Attempt } from '#/services/documents/orderFields';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** The common fields of bookings, sales and returns. */
export interface ClientDocument {
  branchNum: number;
  clientFid: string;
  clientName: string;
  /** The region of the client. */
  regionNum?: number;
  storehouseNum: number;
  storehouseName: string;
  /** 1 is pending. The meaning of other codes depends on the kind of document. */
  state: { stateCode: number; stateName: string };
  orderCreator: string;
  orderCreateTime: string;
  orderAuditor: string;
  orderAuditTime: string;
  /** The name of the salesman. His number is only known if he was chosen in the app. */
  orderSeller: string;
  employeeNum?: number;
  orderMemo: string;
  uuid?: string;
  attempt?: Attempt;
  details: WholesaleLine[];
}

/** A document in a list. */
export type ListedDocument = Pick<
  ClientDocument,
  'clientName' | 'state' | 'orderCreator' | 'orderCreateTime' | 'orderAuditor' | 'orderAuditTime'
>;

/** A new document without a client. */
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

/** Names the client of a document on the page after its save. */
export const clientText = ({ clientName }: Pick<ClientDocument, 'clientName'>): string =>
  $t({ defaultMessage: '客户：' }) + clientName;

/** Returns the client, the creator and the auditor of a document, as lists show them. */
export const clientFacts = (order: ListedDocument): Fact[] => [
  [$t({ defaultMessage: '客户：' }), order.clientName],
  ...signatures({ ...order, orderState: order.state.stateCode }),
];
