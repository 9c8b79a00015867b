import dayjs from 'dayjs';
import { member } from '#/documents/attempt';
import { type DocumentStore, draftOf } from '#/documents/documentStore';
import { type Opening, useDocument } from '#/documents/openDocument';
import type { Check, SavedKind } from '#/documents/saveDocument';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, storedPicture, updateImages } from '#/services/documents/images';
import { authUser } from '#/services/rights/authority';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import {
  type PrepayState,
  type SupplierPreSettlement,
  supplierPrepaySlice,
} from '#/trade/purchase/prepayment/supplierPrepay';
import { findPrepaymentsLike, prePayRead, prePaySaveOrAudit } from '#/trade/purchase/prepayment/supplierPrepayService';

export const PREPAY_EDIT = '供应商预付编辑';
const PICTURES = 'settlement_image';
const PENDING = 1;

/** A prepayment that is being worked on: the new one or a saved one. */
export type Prepayment = DocumentStore<PrepayState>;
export const usePrepayment = (): Prepayment => useDocument(supplierPrepaySlice);

export const isPrepaymentPending = ({ state }: Pick<SupplierPreSettlement, 'state'>): boolean =>
  state.stateCode === PENDING;
export const mayEditPrepay = (record: SupplierPreSettlement, { privileges }: Pick<User, 'privileges'>): boolean =>
  isPrepaymentPending(record) && authUser(privileges, PREPAY_EDIT);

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

/** What money needs before it is paid, in the order of the rows. */
const isComplete: Check<PrepayState> = ({ record }) =>
  (!authUser(getSession().user.privileges, PREPAY_EDIT) && $t({ defaultMessage: '当前用户无权限，请联系管理员' })) ||
  (!record.supplierNum && $t({ defaultMessage: '请选择供应商' })) ||
  (!(record.preSettlementPaid > 0) && $t({ defaultMessage: '请输入预付金额' })) ||
  (!record.preSettlementPaymentType && $t({ defaultMessage: '请选择付款方式' })) ||
  (!record.accountBankNum && $t({ defaultMessage: '请选择现金银行' })) ||
  true;

/** How a prepayment is saved. It has no request id: one whose reply was lost is found by supplier, account and money. */
export const prepayKind: SavedKind<PrepayState, Awaited<ReturnType<typeof prePaySaveOrAudit>>> = {
  number: {
    get: ({ record }) => record.preSettlementNo,
    set: (state, preSettlementNo = '') => ({ ...state, record: { ...state.record, preSettlementNo } }),
  },
  attempt: member('attempt'),
  apart: { set: (state) => ({ ...state, images: [] }) },
  checks: [isComplete, asksFirst(() => $t({ defaultMessage: '供应商预付' }))],
  send: ({ record }, { audit }) => prePaySaveOrAudit(record, audit),
  numberIn: (saved) => saved?.preSettlementNo,
  isAudited: async ({ record }) => !isPrepaymentPending(await prePayRead(record.preSettlementNo)),
  find: async ({ record }) => (await findPrepaymentsLike(record)).map(({ preSettlementNo }) => preSettlementNo),
  follow: (number, { images, record: { branchNum, supplierNum } }) =>
    updateImages(PICTURES, number, images, { branchNum, supplierNum, appUserName: getSession().user.userName }),
};

export const prepayOpening = ({
  preSettlementNo: number,
}: Pick<SupplierPreSettlement, 'preSettlementNo'>): Opening<PrepayState> => ({
  slice: supplierPrepaySlice,
  key: number,
  read: async () => {
    const [record, images] = await Promise.all([prePayRead(number), getImages(PICTURES, number)]);
    return { record, images: images.map(storedPicture) };
  },
});
