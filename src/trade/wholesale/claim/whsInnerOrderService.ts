import { type FieldUses, type SentFields, sentFields } from '#/services/documents/sentFields';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { backOffice } from '#/services/http/calls';
import { omit } from '#/services/http/pick';
import { wholesalerRegions } from '#/services/partners/regions';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { CLAIM_AUDIT, CLAIM_EDIT } from '#/trade/wholesale/claim/claim';
import {
  type ClaimPhoto,
  fromClaimLine,
  photosIn,
  refundImages,
  type StoredInnerOrder,
  toClaimLine,
  type WhsInnerOrder,
  type WhsInnerOrderDetail,
} from '#/trade/wholesale/claim/claimDraft';
import type { WholesaleFilters } from '#/trade/wholesale/wholesaleService';

const applications = backOffice('/vireon-whs/quorix.whs.app.whsinnerorder.', 'result');
const JSON_TYPE = { 'Content-Type': 'application/json' };

// Lists

interface ClaimFilters extends WholesaleFilters {
  /** The name of a reason. */
  innerOrderReason?: string;
}
/** An application in a list. */
export interface ListedInnerOrder
  extends Pick<StoredInnerOrder, 'innerOrderFid' | 'clientName' | 'state' | 'innerOrderType' | 'innerOrderCreateTime'> {
  innerOrderTotalMoney?: number;
  innerOrderAuditTotalMoney?: number;
}

const find = applications.postList<ListedInnerOrder, ClaimFilters & { ofBranch: number }>('find', {
  write: ({ ofBranch, ...asked }) => ({
    ...asked,
    regionNums: wholesalerRegions(),
    sortType: 'desc',
    sortField: 'innerOrderCreateTime',
  }),
  defaults: { state: UNKNOWN_STATE },
  headers: ({ ofBranch }) => ({ 'x-branch-nums': String(ofBranch), ...JSON_TYPE }),
});
export const getBranchClaims = (branchNum: number, asked: ClaimFilters) => find({ ...asked, ofBranch: branchNum });

/** Returns the applications of the user's branch, with the field names that all documents share. */
export const getInnerOrders = async (asked: ClaimFilters) =>
  (await getBranchClaims(getSession().user.branchNum, asked)).map((order) => ({
    ...order,
    orderFid: order.innerOrderFid,
    orderTotalMoney: order.innerOrderTotalMoney,
    orderCreateTime: order.innerOrderCreateTime,
  }));

// For applicants

const read = applications.get<StoredInnerOrder, { whsInnerOrderFid: string }>('findone', {
  headers: JSON_TYPE,
  defaults: { state: UNKNOWN_STATE },
});

export async function getInnerOrder(whsInnerOrderFid: string): Promise<WhsInnerOrder & { orderFid: string }> {
  const order = await read({ whsInnerOrderFid });
  return {
    ...order,
    orderFid: order.innerOrderFid,
    innerOrderMemo: order.innerOrderMemo ?? '',
    whsInnerOrderDetails: (order.whsInnerOrderDetails ?? []).map(toClaimLine),
  };
}

const HEAD = {
  innerOrderFid: 'sent',
  branchNum: 'sent',
  state: 'sent',
  clientFid: 'sent',
  clientName: 'sent',
  innerOrderCreator: 'sent',
  innerOrderCreateTime: 'sent',
  innerOrderReason: 'sent',
  innerOrderReasonCode: 'sent',
  innerOrderMemo: 'sent',
  innerOrderType: 'sent',
  wholesaleOrderFid: 'sent',
  images: 'sent',
  uuid: 'sent',
  whsInnerOrderDetails: 'made',
  attempt: 'shown',
  innerOrderApproveMemo: 'shown',
  innerOrderApproveTime: 'shown',
} satisfies FieldUses<WhsInnerOrder>;

interface InnerOrderForm extends SentFields<WhsInnerOrder, typeof HEAD> {
  /** Whether to submit the application. */
  auditFlag: boolean;
  user: { userName: string };
  whsInnerOrderDetails: ReturnType<typeof fromClaimLine>[];
}
const save = applications.post<{ innerOrderFid: string }, InnerOrderForm>('saveorupdate', {
  right: toSave(CLAIM_EDIT, CLAIM_AUDIT),
});
export const createInnerOrder = (order: WhsInnerOrder, auditFlag = false) =>
  save({
    ...sentFields(order, HEAD),
    auditFlag,
    user: { userName: getSession().user.userName },
    whsInnerOrderDetails: order.whsInnerOrderDetails.map((line) => ({
      ...fromClaimLine(line),
      branchNum: order.branchNum,
    })),
  });
export const deleteInnerOrder = applications.post<void, { innerOrderFid: string }>('delete', { right: CLAIM_EDIT });

// For staff who answer

/** A line with its photos in the form that galleries use. */
export interface AnsweredLine extends WhsInnerOrderDetail {
  images?: ClaimPhoto[];
}
export interface AnsweredOrder extends StoredInnerOrder {
  whsInnerOrderDetails: AnsweredLine[];
}

export async function getAnsweredClaim(whsInnerOrderFid: string): Promise<AnsweredOrder> {
  const order = await read({ whsInnerOrderFid });
  return {
    ...order,
    whsInnerOrderDetails: (order.whsInnerOrderDetails ?? []).map((line) => {
      const images = photosIn(line.innerOrderRefundImages);
      return images ? { ...line, images } : line;
    }),
  };
}

const sentLine = ({ images, ...line }: AnsweredLine): WhsInnerOrderDetail => ({
  ...line,
  innerOrderRefundImages: refundImages(images),
});

interface Answer {
  orderFid: string;
  /** The reply to the client about the whole application. */
  memo: string;
  operator: string;
  whsInnerOrderDetails: WhsInnerOrderDetail[];
}
const answerTo = (order: AnsweredOrder): Answer => ({
  orderFid: order.innerOrderFid,
  memo: order.innerOrderApproveMemo ?? '',
  operator: getSession().user.userName,
  whsInnerOrderDetails: order.whsInnerOrderDetails.map(sentLine),
});
const execute = applications.post<void, Answer & { storehouseNum: number }>('execute', { right: CLAIM_AUDIT });
const reject = applications.post<void, Answer>('reject', { right: CLAIM_AUDIT });
const update = applications.post<void, StoredInnerOrder>('update', { right: CLAIM_EDIT });

/** Approves an application. The goods are booked into the storehouse. */
export const approveClaim = (order: AnsweredOrder, storehouseNum: number) =>
  execute({ ...answerTo(order), storehouseNum });
export const rejectClaim = (order: AnsweredOrder) => reject(answerTo(order));
/** Saves the decisions without answering the application. */
export const saveClaimAnswer = (order: AnsweredOrder) =>
  update({ ...omit(order, ['images']), whsInnerOrderDetails: order.whsInnerOrderDetails.map(sentLine) });
