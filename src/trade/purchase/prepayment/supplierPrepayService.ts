import { isGone, once } from '#/documents/takeOnce';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { settlementServer } from '#/services/fund/fundServers';
import { getSession } from '#/services/session/session';
import type { PreSettlementQuery } from '#/trade/fund/preSettlement';
import type { SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';

export interface SupplierAccount {
  supplierBankAccountName: string;
  supplierBank: string;
  supplierBankAccount: string;
  /** Marks the usual account of the supplier. */
  supplierBankDefaultFlag?: boolean;
}
/** Data of a supplier that a payment needs. */
export interface SupplierSettlementInfo {
  supplierTaxNo?: string;
  supplierAccountDetails?: SupplierAccount[];
}
export const getSupplierInfo = settlementServer.get<SupplierSettlementInfo, { supplierNum: number }>(
  '/supplierPreSettlement/readSupplier',
);

interface PrepayQuery extends PreSettlementQuery {
  branchNum: number;
  /** An empty text finds all prepayments. */
  orderFid: string;
  /** The number of the supplier. */
  payerNum?: number;
  sortField: 'preSettlementCreatorTime';
}
export const prePayFind = settlementServer.postList<SupplierPreSettlement, PrepayQuery>('/supplierPreSettlement/find', {
  defaults: { state: UNKNOWN_STATE },
});

export const prePayRead = settlementServer.get<SupplierPreSettlement, string>('/supplierPreSettlement/read', {
  write: (orderFid) => ({ orderFid }),
  defaults: { state: UNKNOWN_STATE },
});

export const EDIT_PREPAYMENTS = '供应商预付编辑';

type Sent = SupplierPreSettlement & { auditFlag: boolean };
const save = settlementServer.post<{ preSettlementNo?: string } | undefined, Sent>(
  '/supplierPreSettlement/saveAndAudit',
  { right: EDIT_PREPAYMENTS },
);
export const prePaySaveOrAudit = (record: SupplierPreSettlement, auditFlag: boolean) =>
  save({ ...record, ...(auditFlag && { preSettlementAuditor: getSession().user.userName }), auditFlag });

export const prePayDelete = once(
  settlementServer.post<unknown, { preSettlementNo: string }>('/supplierPreSettlement/delete', {
    right: EDIT_PREPAYMENTS,
    payload: 'envelope',
    headers: { 'content-type': 'application/json' },
  }),
  isGone(({ preSettlementNo }) => prePayRead(preSettlementNo)),
);
