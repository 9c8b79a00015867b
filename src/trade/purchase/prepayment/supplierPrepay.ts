import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

/** Money that a branch pays to a supplier in advance. */
export interface SupplierPreSettlement {
  preSettlementNo: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  preSettlementDate: string;
  branchNum: number;
  branchName: string;
  branchCode: string;
  /** Absent or 0 while none is chosen. */
  supplierNum?: number;
  preSettlementSupplierName: string;
  /** 1 pending, 5 voided, any other audited. */
  state: { stateCode: number; stateName: string };
  preSettlementPaid: number;
  preSettlementPaymentType: string;
  /** The account that pays. */
  accountBankNum?: number;
  accountBankName: string;
  /** The account that receives. */
  supplierBankAccountName: string;
  preSettlementBank: string;
  preSettlementBankAccount: string;
  preSettlementTaxNo: string;
  preSettlementCreator: string;
  preSettlementCreatorTime?: string;
  preSettlementAuditor?: string;
  preSettlementAuditTime?: string;
}

export interface PrepayState {
  record: SupplierPreSettlement;
  images: GalleryImage[];
  /** The supplier was chosen just now: its usual account is still to be filled in. */
  wantsAccount?: boolean;
  attempt?: Attempt;
}

const initialState: PrepayState = {
  record: {
    preSettlementNo: '',
    preSettlementDate: '',
    branchNum: 0,
    branchName: '',
    branchCode: '',
    preSettlementSupplierName: '',
    state: { stateCode: 1, stateName: '制单' },
    preSettlementPaid: 0,
    preSettlementPaymentType: '',
    accountBankName: '',
    supplierBankAccountName: '',
    preSettlementBank: '',
    preSettlementBankAccount: '',
    preSettlementTaxNo: '',
    preSettlementCreator: '',
  },
  images: [],
};

/** The device keeps a new one: after a lost reply nobody may forget that money may have been paid. */
export const supplierPrepaySlice = defineSlice({
  key: 'supplierPrepay',
  initialState,
  reducers: { setState: merge<PrepayState>, clear: () => initialState },
  stored: true,
  stamped: true,
  work: ({ record, images }) => ({
    name: $t({ defaultMessage: '供应商预付' }),
    facts: [[$t({ defaultMessage: '供应商：' }), record.preSettlementSupplierName]],
    more: record.preSettlementPaid ? `¥${record.preSettlementPaid}` : record.preSettlementSupplierName,
    pictures: images,
  }),
});
