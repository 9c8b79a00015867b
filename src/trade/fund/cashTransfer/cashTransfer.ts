import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { draftOf } from '#/documents/documentStore';
import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import type { AccountBank } from '#/services/fund/accounts';
import { yuanOrZero } from '#/services/fund/money';
import { pick } from '#/services/http/pick';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type AccountMove,
  findTransfersLike,
  readCashTransfer,
  saveCashTransfer,
  TRANSFER_EDIT,
} from '#/trade/fund/cashTransfer/accountMoveService';
import { cashTransferSlice, type TransferState } from '#/trade/fund/moneyDrafts';
import { readWithPictures, savesPictures } from '#/trade/fund/moneyRecord';

const PICTURES = 'settlement_image';
const PENDING = 1;

export function beginCashTransfer(): void {
  const { userName, branchNum } = getSession().user;
  const today = dayjs();
  const record = {
    ...cashTransferSlice.initialState.record,
    branchNum,
    accountMoveCreator: userName,
    accountMoveDate: today.format('YYYY-MM-DD'),
    accountMoveBizday: today.format('YYYYMMDD'),
  };
  draftOf(cashTransferSlice).set({ ...cashTransferSlice.initialState, record });
}

export const isTransferPending = ({ orderStateCode }: Pick<AccountMove, 'orderStateCode'>): boolean =>
  orderStateCode === PENDING;
export const mayEditTransfer = (record: AccountMove): boolean => isTransferPending(record) && may(TRANSFER_EDIT);

/** Whether the transfer has all that a save needs. */
export const isTransferComplete = (record: AccountMove): boolean =>
  !!record.inAccountBankNum &&
  !!record.outAccountBankNum &&
  record.accountMoveMoney > 0 &&
  !!record.accountMoveOperator.trim() &&
  !!record.accountMoveBillNo.trim();

/** Chooses the first account of the branch for a new transfer without one. */
export function fromFirstAccount(record: AccountMove, [first]: readonly AccountBank[]): AccountMove {
  if (!first || record.accountMoveNum || record.outAccountBankNum) return record;
  return { ...record, outAccountBankNum: first.accountBankNum, outAccountBankName: first.accountBankName };
}

/** Facts for the question before an audit: the accounts and the amount. */
const movedMoney = ({ outAccountBankName, inAccountBankName, accountMoveMoney }: AccountMove): Booked => ({
  facts: [
    `${outAccountBankName ?? ''} → ${inAccountBankName ?? ''}`,
    [$t({ defaultMessage: '金额：' }), yuanOrZero(accountMoveMoney)],
  ],
});

/** Saves a transfer. Without a request id, one whose reply was lost is found by accounts, money and document. */
export const transferMoneyKind: SavedKind<TransferState, AccountMove> = {
  ...savesPictures<TransferState>(PICTURES),
  number: idInRecord('accountMoveNum'),
  checks: [
    ({ record }) => isTransferComplete(record),
    // Accounts of other branches may have the same numbers.
    ({ record: { branchNum, outAccountBankNum, inAccountBankNum } }) =>
      branchNum !== HEAD_OFFICE ||
      outAccountBankNum !== inAccountBankNum ||
      $t({ defaultMessage: '转出账户和转入账户不能相同' }),
    ({ record }, { audit }) =>
      audit
        ? confirmKnowing($t({ defaultMessage: '请确认是否审核现金转账单？' }), movedMoney(record))
        : confirm($t({ defaultMessage: '请确认是否保存现金转账单？' })),
  ],
  send: ({ record }, { audit }) =>
    saveCashTransfer({ ...record, accountMoveAuditor: audit ? getSession().user.userName : '' }, audit),
  numberIn: ({ accountMoveNum }) => accountMoveNum,
  read: async ({ record, ...state }) => ({ ...state, record: await readCashTransfer(record.accountMoveNum!) }),
  isAudited: async ({ record }) => !isTransferPending(await readCashTransfer(record.accountMoveNum!)),
  async find({ record }, at) {
    const sent = pick(record, ['accountMoveMoney', 'accountMoveBillNo']);
    return alike(await findTransfersLike(record, at), 'accountMoveNum', sent, 'accountMoveCreator');
  },
};

export const cashTransferOpening = (accountMoveNum: number): Opening<TransferState> => ({
  slice: cashTransferSlice,
  key: String(accountMoveNum),
  read: () =>
    readWithPictures(
      PICTURES,
      String(accountMoveNum),
      readCashTransfer(accountMoveNum),
      cashTransferSlice.initialState.record,
    ),
  isEditable: ({ record }) => isTransferPending(record),
});
