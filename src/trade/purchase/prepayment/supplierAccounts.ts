import type { PrepayState, SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';
import type { SupplierAccount, SupplierSettlementInfo } from '#/trade/purchase/prepayment/supplierPrepayService';

/** The empty account of a supplier. */
const noAccount = {
  supplierBankAccountName: '',
  preSettlementBank: '',
  preSettlementBankAccount: '',
  preSettlementTaxNo: '',
};

/** Changes the branch and removes the supplier, as each branch has its own suppliers. */
export const withBranch = (
  state: PrepayState,
  { branchNum, branchName, branchCode }: Pick<SupplierPreSettlement, 'branchNum' | 'branchName' | 'branchCode'>,
): PrepayState => ({
  ...state,
  wantsAccount: false,
  record: {
    ...state.record,
    ...noAccount,
    branchNum,
    branchName,
    branchCode,
    supplierNum: 0,
    preSettlementSupplierName: '',
  },
});

/** Changes the supplier and removes the account. The account stays if the supplier is the same. */
export const withPrepaidSupplier = (
  state: PrepayState,
  { supplierNum, supplierName }: { supplierNum: number; supplierName: string },
): PrepayState =>
  supplierNum === state.record.supplierNum
    ? state
    : {
        ...state,
        wantsAccount: true,
        record: { ...state.record, ...noAccount, supplierNum, preSettlementSupplierName: supplierName },
      };

const accountFields = (account?: SupplierAccount) => ({
  supplierBankAccountName: account?.supplierBankAccountName ?? '',
  preSettlementBank: account?.supplierBank ?? '',
  preSettlementBankAccount: account?.supplierBankAccount ?? '',
});

/** Fills in the usual account if the supplier was newly chosen. Otherwise the account of the record stays. */
export function withSupplierInfo(
  state: PrepayState,
  supplierNum: number,
  { supplierTaxNo, supplierAccountDetails: accounts = [] }: SupplierSettlementInfo,
): PrepayState {
  if (!state.wantsAccount || state.record.supplierNum !== supplierNum) return state;
  const usualAccount = accounts.find(({ supplierBankDefaultFlag }) => supplierBankDefaultFlag) ?? accounts[0];
  const preSettlementTaxNo = supplierTaxNo || state.record.preSettlementTaxNo;
  return {
    ...state,
    wantsAccount: false,
    record: { ...state.record, ...accountFields(usualAccount), preSettlementTaxNo },
  };
}

type AccountKey = 'supplierBankAccountName' | 'supplierBank' | 'supplierBankAccount';

/** Returns the different values of an account field. */
export const accountChoices = ({ supplierAccountDetails = [] }: SupplierSettlementInfo, key: AccountKey): string[] => [
  ...new Set(supplierAccountDetails.map((account) => account[key])),
];

/** Fills in the first account that has the chosen name, bank or number. */
export function withAccount(
  state: PrepayState,
  { supplierAccountDetails = [] }: SupplierSettlementInfo,
  key: AccountKey,
  value: string,
): PrepayState {
  const account = supplierAccountDetails.find((each) => each[key] === value);
  return account ? { ...state, record: { ...state.record, ...accountFields(account) } } : state;
}
