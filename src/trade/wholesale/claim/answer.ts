import dayjs from 'dayjs';
import { choose } from '#/components/overlay/ask';
import { inOrder, member } from '#/documents/attempt';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { changeOrder } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import type { Opening } from '#/documents/openDocument';
import { pricesFit } from '#/documents/pricesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { readSoon } from '#/documents/unusual';
import { readStorehouses } from '#/services/branch/branches';
import { isLotItem } from '#/services/goods/isLotItem';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { type AnswerState, answerSlice } from '#/trade/wholesale/claim/answerDraft';
import { CLAIM_APPROVED, CLAIM_PRICE, CLAIM_REJECTED, CLAIM_WAITING, isWaiting } from '#/trade/wholesale/claim/claim';
import type { ClaimPhoto } from '#/trade/wholesale/claim/claimDraft';
import { aboveSale, readClaimPictures } from '#/trade/wholesale/claim/claimKind';
import { asRequested, decisionOn } from '#/trade/wholesale/claim/lineDecision';
import {
  type AnsweredLine,
  approveClaim,
  getAnsweredClaim,
  rejectClaim,
  saveClaimAnswer,
} from '#/trade/wholesale/claim/whsInnerOrderService';
import { getSaleOrder } from '#/trade/wholesale/sale/saleService';

/** A saved application that staff are answering. */
export type AnsweredClaim = DocumentStore<AnswerState>;

const { setItem } = answerSlice.actions;

export const saveAnsweredLine = (answer: AnsweredClaim, line: AnsweredLine): void => answer.dispatch(setItem(line));
/** Removes a photo from the lines after the back office has deleted it. */
export const forgetAnsweredPhoto = (answer: AnsweredClaim, { id }: ClaimPhoto): void =>
  changeOrder(answer, {
    whsInnerOrderDetails: answer.get().order.whsInnerOrderDetails.map((line) => ({
      ...line,
      images: line.images?.filter((photo) => photo.id !== id),
    })),
  });

export const answerOpening = (number: string): Opening<AnswerState> => ({
  slice: answerSlice,
  key: number,
  async read() {
    const [order, images] = await Promise.all([getAnsweredClaim(number), readClaimPictures(number)]);
    const lines = order.whsInnerOrderDetails;
    return { order: { ...order, images, whsInnerOrderDetails: isWaiting(order) ? lines.map(asRequested) : lines } };
  },
  isEditable: ({ order }) => isWaiting(order),
});

// Sending

type Step = DocumentCheck<AnswerState>;

const asks =
  (name: () => string, follows: (state: AnswerState) => Promise<Booked> = async () => ({})): Step =>
  async (state) =>
    confirmKnowing($t({ defaultMessage: '请确认是否{answer}?' }, { answer: name() }), await follows(state), {
      title: name(),
    });

/** Returns the approved lines to confirm. They may be less than applied for. */
async function granted({ order }: AnswerState): Promise<Booked> {
  const { wholesaleOrderFid, whsInnerOrderDetails } = order;
  const lines = whsInnerOrderDetails.map(decisionOn);
  const sold = wholesaleOrderFid ? await readSoon(getSaleOrder(wholesaleOrderFid).then(({ details }) => details)) : [];
  return { lines, seesMoney: may(CLAIM_PRICE), warnings: [aboveSale(sold, lines)] };
}

const namesLots: Step = ({ order: { branchNum, whsInnerOrderDetails } }) => {
  const line = whsInnerOrderDetails.find(
    ({ itemCostMode, innerOrderDetailLotNumber: lot }) => !lot && isLotItem({ itemCostMode, branchNum }),
  );
  return !line || $t({ defaultMessage: '商品{name}批次号为空' }, { name: line.innerOrderDetailName });
};

const choosesStorehouse: Step = async (state) => {
  const storehouses = await readStorehouses(state.order.branchNum);
  const storehouseNum = await choose(
    $t({ defaultMessage: '选择调入仓库' }),
    storehouses.map(({ storehouseNum: value, storehouseName: label }) => ({ value, label })),
  );
  return storehouseNum !== undefined && { doc: { ...state, storehouseNum }, next: 'goOn' };
};

/** Gives goods that are kept by lot a lot number from the current time, if they have none. */
const fillsLots: Step = ({ order, ...state }) => {
  const lot = dayjs().format('YYYYMMDDHHmm');
  const whsInnerOrderDetails = order.whsInnerOrderDetails.map((line) => {
    const { itemCostMode, branchNum = order.branchNum, innerOrderDetailLotNumber } = line;
    const lacksLot = !innerOrderDetailLotNumber && isLotItem({ itemCostMode, branchNum });
    return lacksLot ? { ...line, innerOrderDetailLotNumber: lot } : line;
  });
  return { doc: { ...state, order: { ...order, whsInnerOrderDetails } }, next: 'goOn' };
};

const number = inOrder<AnswerState, 'innerOrderFid'>('innerOrderFid');
const attempt = member<AnswerState, 'attempt'>('attempt');

/** Returns how an answer is saved. After a lost reply the application's state shows whether the answer has arrived. */
const leadingTo = (stateCode: number, checks: Step[], send: (state: AnswerState) => Promise<void>) =>
  ({
    number,
    attempt,
    checks,
    send,
    isAudited: async ({ order }) => (await getAnsweredClaim(order.innerOrderFid)).state.stateCode === stateCode,
  }) satisfies SavedKind<AnswerState, void>;

export const approval = leadingTo(
  CLAIM_APPROVED,
  [
    pricesFit(CLAIM_PRICE, ({ order }) => order.whsInnerOrderDetails.map(decisionOn)),
    namesLots,
    asks(() => $t({ defaultMessage: '同意' }), granted),
    choosesStorehouse,
    fillsLots,
  ],
  ({ order, storehouseNum }) => approveClaim(order, storehouseNum!),
);
export const rejection = leadingTo(CLAIM_REJECTED, [asks(() => $t({ defaultMessage: '拒绝' }))], ({ order }) =>
  rejectClaim(order),
);
/** Saves the decisions without answering the application. */
export const keeping = leadingTo(CLAIM_WAITING, [fillsLots], ({ order }) => saveClaimAnswer(order));
