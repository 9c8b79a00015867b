import { yuanText } from '#/services/numbers/moneyText';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { ClientReceipt } from '#/trade/fund/advanceReceipt/preClientSettlementService';
import type { StoreReceipt } from '#/trade/fund/advanceReceipt/preSettlementService';
import type { AccountMove } from '#/trade/fund/cashTransfer/accountMoveService';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import type { PreSettlement } from '#/trade/fund/preSettlement';

// Drafts that are needed when the app starts. They lie apart from the functions that use them, which are loaded later.

export type TransferState = MoneyState<AccountMove>;

const noTransfer: TransferState = {
  record: {
    branchNum: 0,
    outAccountBankNum: 0,
    outAccountBankName: '',
    inAccountBankNum: 0,
    inAccountBankName: '',
    inAccountBankNo: '',
    accountMoveMoney: 0,
    accountMoveDate: '',
    accountMoveBizday: '',
    accountMoveOperator: '',
    accountMoveBillNo: '',
    accountMoveMemo: '',
    accountMoveCreator: '',
    accountMoveAuditor: '',
    orderStateCode: 1,
    orderStateName: '',
  },
  images: [],
};

/** Stored on the device: after a lost reply the transfer must not be forgotten. */
export const cashTransferSlice = defineSlice({
  key: 'cashTransfer',
  initialState: noTransfer,
  reducers: {},
  stored: true,
  stamped: true,
  work: ({ record, images }) => ({
    name: $t({ defaultMessage: '现金转账' }),
    facts: [[$t({ defaultMessage: '转入银行：' }), record.inAccountBankName]],
    more: record.accountMoveMoney
      ? yuanText(record.accountMoveMoney)
      : record.accountMoveOperator || record.accountMoveBillNo,
    memo: record.accountMoveMemo,
    pictures: images,
  }),
});

export const newPreSettlement = {
  preSettlementNo: '',
  preSettlementDate: '',
  branchNum: 0,
  branchName: '',
  state: { stateCode: 1, stateName: '制单' },
  preSettlementPaid: 0,
} satisfies PreSettlement;

/** The amount of a draft, for the question before it is dropped. Without an amount there is no question. */
export const amountIn = ({ preSettlementPaid }: PreSettlement): string | undefined =>
  preSettlementPaid ? yuanText(preSettlementPaid) : undefined;

const noClientReceipt: MoneyState<ClientReceipt> = {
  record: { ...newPreSettlement, clientFid: '', preSettlementClientName: '' },
  images: [],
};

/** Stored on the device: after a lost reply the receipt must not be forgotten. */
export const clientReceiptSlice = defineSlice({
  key: 'clientReceipt',
  initialState: noClientReceipt,
  reducers: {},
  stored: true,
  stamped: true,
  work: ({ record, images }) => ({
    name: $t({ defaultMessage: '客户预收' }),
    facts: [[$t({ defaultMessage: '客户：' }), record.preSettlementClientName]],
    more: amountIn(record),
    pictures: images,
  }),
});

const noStoreReceipt: MoneyState<StoreReceipt> = {
  record: {
    ...newPreSettlement,
    branchCode: '',
    centerBranchNum: 0,
    centerBranchName: '',
    centerBranchCode: '',
    preSettlementPaymentType: '',
  },
  images: [],
};

/** Stored on the device: after a lost reply the receipt must not be forgotten. */
export const storeReceiptSlice = defineSlice({
  key: 'storeReceipt',
  initialState: noStoreReceipt,
  reducers: {},
  stored: true,
  stamped: true,
  work: ({ record, images }) => ({
    name: $t({ defaultMessage: '门店预收' }),
    facts: [[$t({ defaultMessage: '门店：' }), record.branchName]],
    more: amountIn(record),
    pictures: images,
  }),
});
