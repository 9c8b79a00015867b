import dayjs from 'dayjs';
import { draftOf } from '#/documents/documentStore';
import type { AccountBank } from '#/services/fund/accounts';
import type { WholesaleClient } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type AdvancedBooking,
  type ClientReceipt,
  EDIT_CLIENT_RECEIPTS,
  preClientSettlementDelete,
  preClientSettlementFind,
  preClientSettlementRead,
  preClientSettlementSaveOrAudit,
} from '#/trade/fund/advanceReceipt/preClientSettlementService';
import { clientReceiptSlice } from '#/trade/fund/moneyDrafts';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import type { PreSettlementKind } from '#/trade/fund/preSettlement';

export function beginClientReceipt(): void {
  const { branchNum, branchName } = getSession().user;
  const preSettlementDate = dayjs().format('YYYY-MM-DD HH:mm:ss');
  draftOf(clientReceiptSlice).set({
    ...clientReceiptSlice.initialState,
    record: { ...clientReceiptSlice.initialState.record, branchNum, branchName, preSettlementDate },
  });
}

export const clientReceipt: PreSettlementKind<MoneyState<ClientReceipt>> = {
  slice: clientReceiptSlice,
  noun: () => $t({ defaultMessage: '客户预收' }),
  right: EDIT_CLIENT_RECEIPTS,
  list: 'vio/pre-client-settlements/orders',
  editor: 'vio/pre-client-settlements/order',
  pictures: 'client_pre_settlement_image',
  madeAt: ({ preSettlementCreateTime }) => preSettlementCreateTime,
  partnerOf: ({ preSettlementClientName }) => [$t({ defaultMessage: '客户名称：' }), preSettlementClientName],
  together: [
    'branchNum',
    'branchName',
    'clientFid',
    'clientCode',
    'preSettlementClientName',
    'wholesaleBooks',
    'preSettlementPaid',
    'accountBankNum',
    'accountBankName',
    'preSettlementBank',
    'preSettlementBankAccount',
  ],
  missing: (record) =>
    (!record.clientFid && $t({ defaultMessage: '请选择客户' })) ||
    (!(record.preSettlementPaid > 0) && $t({ defaultMessage: '请输入预收金额' })) ||
    (!record.accountBankNum && $t({ defaultMessage: '请选择现金银行' })),
  save: (record, auditFlag) => preClientSettlementSaveOrAudit({ ...record, auditFlag }),
  read: preClientSettlementRead,
  remove: preClientSettlementDelete,
  findLike: ({ branchNum, clientFid }, asked) =>
    preClientSettlementFind({
      ...asked,
      branchNums: [branchNum],
      clientFids: [clientFid],
      preSettlementNo: '',
      sortField: 'preSettlementCreateTime',
    }),
};

type Changes = Partial<ClientReceipt>;

/** Sets the orders, and their sum as the amount. An amount that was typed without orders stays while none is chosen. */
export const forBookings = (
  { wholesaleBooks: before }: Pick<ClientReceipt, 'wholesaleBooks'>,
  [wholesaleBooks, preSettlementPaid]: readonly [AdvancedBooking[], number],
): Changes => (before?.length || wholesaleBooks.length ? { wholesaleBooks, preSettlementPaid } : {});

/** Sets the account, and its bank under the names of the receipt. */
export const intoAccount = ({
  accountBankNum,
  accountBankName,
  accountBankBank,
  accountBankNo,
}: Partial<AccountBank>): Changes => ({
  accountBankNum,
  accountBankName,
  preSettlementBank: accountBankBank,
  preSettlementBankAccount: accountBankNo,
});

/** Sets the client. Another client has other orders, so the chosen ones are dropped. */
export const fromClient = (
  record: ClientReceipt,
  { clientFid, clientCode, clientName }: Pick<WholesaleClient, 'clientFid' | 'clientCode' | 'clientName'>,
): Changes => ({
  clientFid,
  clientCode,
  preSettlementClientName: clientName,
  ...(clientFid !== record.clientFid && forBookings(record, [[], 0])),
});

/** Sets the branch. Another branch has other clients, orders and accounts. */
export const receiptAtBranch = (
  record: ClientReceipt,
  { branchNum, branchName }: Pick<ClientReceipt, 'branchNum' | 'branchName'>,
): Changes =>
  branchNum === record.branchNum
    ? {}
    : {
        branchNum,
        branchName,
        clientFid: '',
        clientCode: '',
        preSettlementClientName: '',
        ...forBookings(record, [[], 0]),
        ...intoAccount({}),
      };
