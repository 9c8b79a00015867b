import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { amountIn, newPreSettlement } from '#/trade/fund/moneyDrafts';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import type { PreSettlement } from '#/trade/fund/preSettlement';

/** An advance payment of a branch to a supplier. */
export interface SupplierPreSettlement extends PreSettlement {
  branchCode: string;
  /** Absent or 0 until the user chooses a supplier. */
  supplierNum?: number;
  preSettlementSupplierName: string;
  preSettlementPaymentType: string;
  accountBankName: string;
  /** The supplier's account. */
  supplierBankAccountName: string;
  preSettlementBank: string;
  preSettlementBankAccount: string;
  preSettlementTaxNo: string;
  preSettlementCreatorTime?: string;
}

export interface PrepayState extends MoneyState<SupplierPreSettlement> {
  /** The supplier was newly chosen, and its usual account isn't filled in yet. */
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

/** The device stores a new prepayment, as the money may have been paid although the reply was lost. */
export const supplierPrepaySlice = defineSlice({
  key: 'supplierPrepay',
  initialState,
  reducers: {},
  stored: true,
  stamped: true,
  work: ({ record, images }) => ({
    name: $t({ defaultMessage: '供应商预付' }),
    facts: [[$t({ defaultMessage: '供应商：' }), record.preSettlementSupplierName]],
    more: amountIn(record),
    pictures: images,
  }),
});
