import { pendingTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import {
  type ClaimLine,
  type ClaimPhoto,
  type ClaimState,
  claimSlice,
  type WhsInnerOrder,
} from '#/trade/wholesale/claim/claimDraft';
import type { SaveRights } from '#/trade/wholesale/saveActions';

const { setItem, removeItem } = claimSlice.actions;

/** An after-sales application that is being edited: the unfinished one or a saved one. */
export type Claim = DocumentStore<ClaimState>;

export const {
  useOrder: useClaimOrder,
  changeOrder: changeClaim,
  saveLine: saveClaimLine,
  removeLine: removeClaimLine,
} = documentHandle(claimSlice, {
  // A line without a returned quantity is removed.
  set: setItem,
  remove: ({ orderDetailNum }: ClaimLine) => removeItem(orderDetailNum!),
});

const eachLine = (claim: Claim, change: (line: ClaimLine) => ClaimLine): void =>
  changeClaim(claim, { whsInnerOrderDetails: claim.get().order.whsInnerOrderDetails.map(change) });

/** Changes fields of a line other than its quantities. The line stays, even if nothing of it is returned. */
export const noteOnLine = (claim: Claim, { orderDetailNum }: ClaimLine, note: Partial<ClaimLine>): void =>
  eachLine(claim, (line) => (line.orderDetailNum === orderDetailNum ? { ...line, ...note } : line));

/** Removes a photo from the lines after the back office has deleted it. */
export const forgetPhoto = (claim: Claim, { id }: ClaimPhoto): void =>
  eachLine(claim, (line) => ({ ...line, images: line.images?.filter((photo) => photo.id !== id) }));

/** The right to create an application. */
export const CLAIM_EDIT = '售后申请编辑';
/** The right to submit an application, and to answer it. */
export const CLAIM_AUDIT = '售后申请审核';
export const CLAIM_RIGHTS: SaveRights = { make: CLAIM_EDIT, audit: CLAIM_AUDIT };
/** The right to see prices. */
export const CLAIM_PRICE = '销售价查询';

/** The type of every application. Those that a client creates from a sale are saved without it at first. */
export const RETURN_OF_GOODS = '退货申请';
export const claimType = ({ innerOrderType }: Pick<WhsInnerOrder, 'innerOrderType'>): string =>
  inWords(innerOrderType || RETURN_OF_GOODS);

type WithState = Pick<WhsInnerOrder, 'state'>;

const CLAIM_MAKING = 1;
export const CLAIM_WAITING = 3;
export const CLAIM_APPROVED = 7;
export const CLAIM_REJECTED = 19;
export const isMaking = ({ state }: WithState): boolean => state.stateCode === CLAIM_MAKING;
export const isWaiting = ({ state }: WithState): boolean => state.stateCode === CLAIM_WAITING;
export const isApproved = ({ state }: WithState): boolean => state.stateCode === CLAIM_APPROVED;

/** Returns the state of an application, as shown to the staff who answer it. */
export function claimState({ state: { stateCode } }: WithState): StateTag {
  if (stateCode === CLAIM_MAKING) return pendingTag();
  if (stateCode === CLAIM_WAITING) return { type: 'warning', text: $t({ defaultMessage: '待批复' }) };
  return stateCode === CLAIM_REJECTED
    ? { type: 'error', text: $t({ defaultMessage: '已拒绝' }) }
    : { type: 'process', text: $t({ defaultMessage: '已同意' }) };
}
