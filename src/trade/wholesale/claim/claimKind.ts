import { inOrder, mayBeStored } from '#/documents/attempt';
import { confirmKnowing } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import type { DocumentCheck, SavedKind, Verdict } from '#/documents/savedKind';
import { isGone, once } from '#/documents/takeOnce';
import { type GalleryImage, getImages, updateImages } from '#/services/documents/images';
import type { OrderLine } from '#/services/goods/records';
import { isWholesaleClient } from '#/services/http/byUser';
import { round, sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { CLAIM_PRICE, isMaking, RETURN_OF_GOODS } from '#/trade/wholesale/claim/claim';
import { type ClaimState, claimSlice, returnsNothing, type WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { offerOfSale } from '#/trade/wholesale/claim/newClaim';
import { createInnerOrder, deleteInnerOrder, getInnerOrder } from '#/trade/wholesale/claim/whsInnerOrderService';
import { pricedAnew } from '#/trade/wholesale/pricedAnew';
import { getSaleOrder } from '#/trade/wholesale/sale/saleService';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

export const CLAIM_PICTURES = 'inner_order_apply_image';

type ClaimKind = SavedKind<ClaimState, { innerOrderFid: string }>;

const hasReason: DocumentCheck<ClaimState> = ({ order }) =>
  !!order.innerOrderReason || $t({ defaultMessage: '请选择退货原因' });

/**
 * Returns the message for a returned quantity above the sold one. Saved applications have no lots, so all lots of a
 * product are added up.
 */
function beyondSale(sold: readonly WholesaleLine[], lines: readonly WholesaleLine[]): string | undefined {
  const totalOf = (of: readonly WholesaleLine[], { itemNum }: WholesaleLine) =>
    round(sum(of.map((line) => line.itemNum === itemNum && line.itemQty)), 2);
  const isSold = (line: WholesaleLine) => sold.some(({ itemNum }) => itemNum === line.itemNum);
  const beyond = lines.find((line) => isSold(line) && totalOf(lines, line) > totalOf(sold, line));
  return beyond && $t({ defaultMessage: '{name}的申请数量不能大于销售数量' }, { name: beyond.itemName });
}

/** Returns a warning with the goods that are refunded at a higher price than they were sold at. */
export function aboveSale(sold: readonly OrderLine[], lines: readonly OrderLine[]): string | false {
  if (!may(CLAIM_PRICE)) return false;
  // Applications have no grades, so the prices of all grades are compared.
  const ungraded = sold.map((line) => ({ ...line, itemGradeNum: undefined }));
  const paidBack = lines.filter(({ itemQty }) => itemQty);
  const goods = pricedAnew(paidBack, ungraded, (price, before) => price <= before);
  return !!goods && $t({ defaultMessage: '高于销售价：{goods}' }, { goods });
}

/** Compares an application with its sale, if it has one, and asks before it is saved. */
const asks: DocumentCheck<ClaimState> = async (state, { audit }) => {
  const { wholesaleOrderFid, innerOrderFid, whsInnerOrderDetails: lines } = state.order;
  const sale = wholesaleOrderFid ? await getSaleOrder(wholesaleOrderFid) : undefined;
  const sold = sale?.details ?? [];
  const refusal = beyondSale(sold, lines);
  if (refusal) return refusal;

  const action = audit ? $t({ defaultMessage: '审核' }) : $t({ defaultMessage: '保存' });
  const question = $t({ defaultMessage: '请确认是否{action}售后申请单?' }, { action });
  // After a lost reply the application of the sale may be this one.
  const isAnother = !!sale?.generatedInnerOrder && !innerOrderFid && !mayBeStored(state);
  const warnings = [
    isAnother && $t({ defaultMessage: '该销售单已申请过售后，请核对是否重复' }),
    audit && aboveSale(sold, lines),
  ];
  return confirmKnowing(
    question,
    { ...(audit && { lines, seesMoney: may(CLAIM_PRICE) }), warnings },
    { title: action },
  );
};

/** Leaves out lines without a returned quantity. */
const withGoods = ({ order }: ClaimState): Verdict<ClaimState> => ({
  doc: {
    order: { ...order, whsInnerOrderDetails: order.whsInnerOrderDetails.filter((line) => !returnsNothing(line)) },
  },
  next: 'goOn',
});

/** How an application is saved. */
export const claimKind: ClaimKind = {
  number: inOrder('innerOrderFid'),
  requestId: inOrder('uuid'),
  apart: inOrder('images'),
  checks: [hasReason, asks, withGoods],
  send: ({ order }, { audit }) => createInnerOrder(order, audit),
  numberIn: ({ innerOrderFid }) => innerOrderFid,
  read: ({ order }) => readClaim(order.innerOrderFid),
  isAudited: async ({ order }) => !isMaking(await getInnerOrder(order.innerOrderFid)),
  follow: (number, { order: { images, branchNum } }) => updateImages(CLAIM_PICTURES, number, images, { branchNum }),
};

const takesTicked: DocumentCheck<ClaimState> = ({ order }) => {
  const ticked = order.whsInnerOrderDetails.filter(({ isTicked }) => isTicked);
  if (!ticked.length) return $t({ defaultMessage: '商品明细不能为空' });
  if (!order.innerOrderReason) return $t({ defaultMessage: '请选择退货原因' });
  if (ticked.every(returnsNothing)) return $t({ defaultMessage: '商品数量不能为空' });
  return { doc: { order: { ...order, whsInnerOrderDetails: ticked } }, next: 'goOn' };
};

/** How an application is saved whose lines the client has ticked in a sale. */
export const offerKind: ClaimKind = { ...claimKind, checks: [takesTicked, withGoods] };

/** Deletes an application that wasn't submitted yet. */
export const deleteClaim = once((innerOrderFid: string) => deleteInnerOrder({ innerOrderFid }), isGone(getInnerOrder));

/** Returns the pictures of an application, without the photos of its lines, which are stored with them. */
export const readClaimPictures = async (number: string): Promise<GalleryImage[]> =>
  (await getImages(CLAIM_PICTURES, number)).filter(({ itemNum }) => !itemNum);

async function readClaim(number: string): Promise<ClaimState> {
  const [order, images] = await Promise.all([getInnerOrder(number), readClaimPictures(number)]);
  return { order: { ...order, innerOrderType: order.innerOrderType || RETURN_OF_GOODS, images } };
}

type Listed = Pick<WhsInnerOrder, 'innerOrderFid'> & Partial<Pick<WhsInnerOrder, 'state'>>;

/** How a saved application is opened. An unsubmitted one is locked for staff, but not for its client. */
export const claimOpening = ({ innerOrderFid: number, state }: Listed): Opening<ClaimState> => ({
  slice: claimSlice,
  key: number,
  read: () => readClaim(number),
  lock: isWholesaleClient() ? undefined : centerLock('售后申请', number),
  isEditable: ({ order }) => isMaking(order),
  wasEditable: state && isMaking({ state }),
});

/** Opens the lines of a sale, for its client to choose from. */
export const offerOpening = (saleFid: string): Opening<ClaimState> => ({
  slice: claimSlice,
  key: saleFid,
  read: async () => offerOfSale(await getSaleOrder(saleFid, { queryNoAllowReturn: true })),
  isEditable: () => true,
});
