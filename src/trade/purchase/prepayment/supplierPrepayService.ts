import { isGone, once } from '#/documents/takeOnce';
import { aroundToday, MOST_A_DAY } from '#/services/dates/aroundToday';
import { settlementServer as settlement } from '#/services/fund/fundServers';
import { type Paging, paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import type { SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';

export interface SupplierAccount {
  supplierBankAccountName: string;
  supplierBank: string;
  supplierBankAccount: string;
  /** The account that the supplier is usually paid on. */
  supplierBankDefaultFlag?: boolean;
}
/** What has to be known of a supplier to pay it. */
export interface SupplierSettlementInfo {
  supplierTaxNo?: string;
  supplierAccountDetails?: SupplierAccount[];
}
export const getSupplierInfo = settlement.get<SupplierSettlementInfo, { supplierNum: number }>(
  '/supplierPreSettlement/readSupplier',
);

export interface PrepayQuery extends Paging {
  dateFrom: string;
  dateTo: string;
  dateType: '制单时间';
  branchNum: number;
  /** 1 pending, 2 audited; absent for all. */
  stateCode?: number;
  /** Empty for all. */
  orderFid: string;
  /** The supplier. */
  payerNum?: number;
  accountBankNums?: number[];
  sortType: 'desc';
  sortField: 'preSettlementCreatorTime';
}
export const prePayFind = settlement.postList<SupplierPreSettlement, PrepayQuery>('/supplierPreSettlement/find');

/** The prepayments of today that pay the same to the same supplier from the same account. */
export async function findPrepaymentsLike(record: SupplierPreSettlement): Promise<SupplierPreSettlement[]> {
  const { branchNum, supplierNum, accountBankNum, preSettlementPaid } = record;
  const found = await prePayFind({
    ...paging(1, MOST_A_DAY),
    ...aroundToday(),
    dateType: '制单时间',
    branchNum,
    orderFid: '',
    payerNum: supplierNum,
    accountBankNums: accountBankNum ? [accountBankNum] : undefined,
    sortType: 'desc',
    sortField: 'preSettlementCreatorTime',
  });
  return found.filter((each) => each.preSettlementPaid === preSettlementPaid);
}

export const prePayRead = settlement.get<SupplierPreSettlement, string>('/supplierPreSettlement/read', {
  write: (orderFid) => ({ orderFid }),
});

type Sent = SupplierPreSettlement & { auditFlag: boolean };
const save = settlement.post<{ preSettlementNo?: string } | undefined, Sent>('/supplierPreSettlement/saveAndAudit');
export const prePaySaveOrAudit = (record: SupplierPreSettlement, auditFlag: boolean) =>
  save({ ...record, ...(auditFlag && { preSettlementAuditor: getSession().user.userName }), auditFlag });

export const prePayDelete = once(
  settlement.post<unknown, { preSettlementNo: string }>('/supplierPreSettlement/delete', {
    payload: 'envelope',
    headers: { 'content-type': 'application/json' },
  }),
  isGone(({ preSettlementNo }) => prePayRead(preSettlementNo)),
);
