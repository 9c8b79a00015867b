import type { PrepayState, SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';
import type { SupplierAccount, SupplierSettlementInfo } from '#/trade/purchase/prepayment/supplierPrepayService';

/** The fields of a record that say where the money goes. */
const noAccount = {
  supplierBankAccountName: '',
  preSettlementBank: '',
  preSettlementBankAccount: '',
  preSettlementTaxNo: '',
};

/** Each branch has suppliers of its own. */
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

/** Another supplier is paid on another account. The same one keeps that of the record. */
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

/** Fills in the usual account of a supplier that was chosen just now. A record that names an account keeps it. */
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

/** What can be chosen, each value once. */
export const accountChoices = ({ supplierAccountDetails = [] }: SupplierSettlementInfo, key: AccountKey): string[] => [
  ...new Set(supplierAccountDetails.map((account) => account[key])),
];

/** A name, a bank or a number stands for the first account that has it. */
export function withAccount(
  state: PrepayState,
  { supplierAccountDetails = [] }: SupplierSettlementInfo,
  key: AccountKey,
  value: string,
): PrepayState {
  const account = supplierAccountDetails.find((each) => each[key] === value);
  return account ? { ...state, record: { ...state.record, ...accountFields(account) } } : state;
}
