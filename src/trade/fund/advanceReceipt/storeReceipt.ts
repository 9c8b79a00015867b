import dayjs from 'dayjs';
import { draftOf } from '#/documents/documentStore';
import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import {
  type AdvancedRequest,
  EDIT_STORE_RECEIPTS,
  preSettlementDelete,
  preSettlementFind,
  preSettlementRead,
  preSettlementSaveOrAudit,
  type StoreReceipt,
} from '#/trade/fund/advanceReceipt/preSettlementService';
import { storeReceiptSlice } from '#/trade/fund/moneyDrafts';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import type { PreSettlementKind } from '#/trade/fund/preSettlement';

export function beginStoreReceipt(): void {
  const { branchNum, branchName, branchCode } = getSession().user;
  const record = {
    ...storeReceiptSlice.initialState.record,
    centerBranchNum: branchNum,
    centerBranchName: branchName,
    centerBranchCode: branchCode,
    preSettlementDate: dayjs().format('YYYY-MM-DD HH:mm:ss'),
  };
  draftOf(storeReceiptSlice).set({ ...storeReceiptSlice.initialState, record });
}

export const storeReceipt: PreSettlementKind<MoneyState<StoreReceipt>> = {
  slice: storeReceiptSlice,
  noun: () => $t({ defaultMessage: '门店预收' }),
  right: EDIT_STORE_RECEIPTS,
  list: 'vio/pre-settlement/orders',
  editor: 'vio/pre-settlement/order',
  pictures: 'inner_pre_settlement_image',
  madeAt: ({ preSettlementCreateTime }) => preSettlementCreateTime,
  partnerOf: ({ branchName }) => [$t({ defaultMessage: '门店：' }), branchName],
  together: [
    'branchNum',
    'branchName',
    'branchCode',
    'centerBranchNum',
    'centerBranchName',
    'centerBranchCode',
    'requestOrders',
    'preSettlementPaid',
  ],
  missing: (record) =>
    (!record.branchNum && $t({ defaultMessage: '请选择门店' })) ||
    (!record.centerBranchNum && $t({ defaultMessage: '请选择配送中心' })) ||
    (!(record.preSettlementPaid > 0) && $t({ defaultMessage: '请输入预收金额' })) ||
    (!record.preSettlementPaymentType && $t({ defaultMessage: '请选择付款方式' })) ||
    (!record.accountBankNum && $t({ defaultMessage: '请选择现金银行' })),
  save: (record, auditFlag) => preSettlementSaveOrAudit({ ...record, auditFlag }),
  read: preSettlementRead,
  remove: preSettlementDelete,
  findLike: ({ branchNum, centerBranchNum }, asked) =>
    preSettlementFind({
      ...asked,
      branchNum: centerBranchNum,
      branchNums: [branchNum],
      orderFid: '',
      sortField: 'preSettlementCreateTime',
    }),
};

type Changes = Partial<StoreReceipt>;
type Place = Pick<BranchFields, 'branchNum' | 'branchName' | 'branchCode'>;

/**
 * Sets the requisitions, and their sum as the amount. An amount that was typed without requisitions stays while none is
 * chosen.
 */
export const forRequests = (
  { requestOrders: before }: Pick<StoreReceipt, 'requestOrders'>,
  [requestOrders, preSettlementPaid]: readonly [AdvancedRequest[], number],
): Changes => (before?.length || requestOrders.length ? { requestOrders, preSettlementPaid } : {});

/** Sets the branch that pays. Another branch has other requisitions, so the chosen ones are dropped. */
export const paidBy = (record: StoreReceipt, { branchNum, branchName, branchCode }: Place): Changes => ({
  branchNum,
  branchName,
  branchCode,
  ...(branchNum !== record.branchNum && forRequests(record, [[], 0])),
});
export const receivedBy = (record: StoreReceipt, { branchNum, branchName, branchCode }: Place): Changes => ({
  centerBranchNum: branchNum,
  centerBranchName: branchName,
  centerBranchCode: branchCode,
  ...(branchNum !== record.centerBranchNum && forRequests(record, [[], 0])),
});
