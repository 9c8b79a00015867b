import dayjs from 'dayjs';
import { type DocumentStore, draftOf } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { PreSettlementKind } from '#/trade/fund/preSettlement';
import { type PrepayState, supplierPrepaySlice } from '#/trade/purchase/prepayment/supplierPrepay';
import {
  EDIT_PREPAYMENTS,
  prePayDelete,
  prePayFind,
  prePayRead,
  prePaySaveOrAudit,
} from '#/trade/purchase/prepayment/supplierPrepayService';

/** A prepayment that the user works on: the new one or a saved one. */
export type Prepayment = DocumentStore<PrepayState>;
export const usePrepayment = (): Prepayment => useDocument(supplierPrepaySlice);

export function beginPrepayment(): void {
  const { branchNum, branchName, branchCode, userName } = getSession().user;
  const { initialState } = supplierPrepaySlice;
  const record = {
    ...initialState.record,
    branchNum,
    branchName,
    branchCode,
    preSettlementDate: dayjs().format('YYYY-MM-DD HH:mm:ss'),
    preSettlementCreator: userName,
  };
  draftOf(supplierPrepaySlice).set({ ...initialState, record });
}

export const prepayment: PreSettlementKind<PrepayState> = {
  slice: supplierPrepaySlice,
  noun: () => $t({ defaultMessage: '供应商预付' }),
  right: EDIT_PREPAYMENTS,
  list: 'vio/supplier-prepay/orders',
  editor: 'vio/supplier-prepay/order',
  pictures: 'settlement_image',
  about: ({ branchNum, supplierNum }) => ({ branchNum, supplierNum }),
  madeAt: ({ preSettlementCreatorTime }) => preSettlementCreatorTime,
  partnerOf: ({ preSettlementSupplierName }) => [$t({ defaultMessage: '供应商：' }), preSettlementSupplierName],
  together: [
    'branchNum',
    'branchName',
    'branchCode',
    'supplierNum',
    'preSettlementSupplierName',
    'preSettlementTaxNo',
    'supplierBankAccountName',
    'preSettlementBank',
    'preSettlementBankAccount',
  ],
  missing: (record) =>
    (!record.supplierNum && $t({ defaultMessage: '请选择供应商' })) ||
    (!(record.preSettlementPaid > 0) && $t({ defaultMessage: '请输入预付金额' })) ||
    (!record.preSettlementPaymentType && $t({ defaultMessage: '请选择付款方式' })) ||
    (!record.accountBankNum && $t({ defaultMessage: '请选择现金银行' })),
  save: prePaySaveOrAudit,
  read: prePayRead,
  remove: prePayDelete,
  findLike: ({ branchNum, supplierNum: payerNum }, asked) =>
    prePayFind({ ...asked, branchNum, payerNum, orderFid: '', sortField: 'preSettlementCreatorTime' }),
};
