import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { amountIn, newPreSettlement } from '#/trade/fund/moneyDrafts';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import type { PreSettlement } from '#/trade/fund/preSettlement';

/** Money that a branch pays to a supplier in advance. */
export interface SupplierPreSettlement extends PreSettlement {
  branchCode: string;
  /** Absent or 0 while none is chosen. */
  supplierNum?: number;
  preSettlementSupplierName: string;
  preSettlementPaymentType: string;
  accountBankName: string;
  /** The account that receives. */
  supplierBankAccountName: string;
  preSettlementBank: string;
  preSettlementBankAccount: string;
  preSettlementTaxNo: string;
  preSettlementCreatorTime?: string;
}

export interface PrepayState extends MoneyState<SupplierPreSettlement> {
  /** The supplier was chosen just now: its usual account is still to be filled in. */
  wantsAccount?: boolean;
}

const initialState: PrepayState = {
  record: {
    ...newPreSettlement,
    branchCode: '',
    preSettlementSupplierName: '',
    preSettlementPaymentType: '',
    accountBankName: '',
    supplierBankAccountName: '',
    preSettlementBank: '',
    preSettlementBankAccount: '',
    preSettlementTaxNo: '',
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
    more: amountIn(record),
    pictures: images,
  }),
});
