import dayjs from 'dayjs';
import { checkBranchRangeEdit } from '#/components/filter/checkBranchRangeEdit';
import { confirm } from '#/components/overlay/ask';
import { type Alike, alike, holdsSent } from '#/documents/alike';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening, type TakeLock, useDocument } from '#/documents/openDocument';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { daysAround } from '#/services/dates/daysAround';
import { lineKey } from '#/services/documents/lineKey';
import { serverNow } from '#/services/http/serverClock';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  asksAboutLevels,
  asksAboutPromoted,
  hasPrices,
  isAuthorized,
  isComplete,
} from '#/trade/till/priceAdjustment/adjustmentChecks';
import { endsLater } from '#/trade/till/priceAdjustment/adjustmentTime';
import {
  type PriceAdjustmentDraft,
  type PriceAdjustmentLine,
  posPriceAdjustmentSlice,
} from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  mayAdjustPrices,
  type PriceAdjustmentQuery,
  priceAdjustmentAudit,
  priceAdjustmentPage,
  priceAdjustmentRead,
  priceAdjustmentSave,
} from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { openedAdjustment, sentAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentWire';
import { withPricesOfToday } from '#/trade/till/priceAdjustment/pricesOfToday';
import { createdBetween } from '#/trade/till/retailDays';

/** A price adjustment that the user works on: the unfinished one or a saved one. */
export type TillPriceAdjustment = DocumentStore<PriceAdjustmentDraft>;
export const useTillPrices = (): TillPriceAdjustment => useDocument(posPriceAdjustmentSlice);
export const useTillPriceOrder = (adjustment: TillPriceAdjustment): PriceAdjustmentDraft =>
  useDocumentState(adjustment, (state) => state);

const { setPosPriceAdjustmentDetails, removePosPriceAdjustmentDetails, clearPosPriceAdjustmentDetails } =
  posPriceAdjustmentSlice.actions;
export const keepTillPriceLine = (adjustment: TillPriceAdjustment, line: PriceAdjustmentLine): void =>
  adjustment.dispatch(setPosPriceAdjustmentDetails(line));
export const removeTillPriceLine = (adjustment: TillPriceAdjustment, line: PriceAdjustmentLine): void =>
  adjustment.dispatch(removePosPriceAdjustmentDetails(line));
export const clearPriceLines = (adjustment: TillPriceAdjustment): void =>
  adjustment.dispatch(clearPosPriceAdjustmentDetails());

export const isPriceAdjustmentPending = ({ saved }: PriceAdjustmentDraft): boolean =>
  !saved || saved.state === 'CREATED';

/** Returns the start of the prices if it is later than today. */
export const awaitedDay = ({ effectiveDate }: PriceAdjustmentDraft, now = dayjs(serverNow())): string | undefined =>
  now.isBefore(effectiveDate) ? effectiveDate.slice(0, 16) : undefined;

interface Asked extends Pick<PriceAdjustmentQuery, 'page_number' | 'page_size' | 'applied_branch_nums' | 'states'> {
  days: Parameters<typeof createdBetween>;
  number?: string;
}
/** Reads saved adjustments, newest first. */
export function listPriceAdjustments({ days: [from, to], number = '', ...asked }: Asked) {
  const { appUserDepartment } = getSession().user;
  return priceAdjustmentPage({
    ...asked,
    ...createdBetween(from, to, 'date_times'),
    departments: appUserDepartment ? appUserDepartment.split(',') : [],
    price_adjustment_fid: number,
    orders: [{ direction: 'DESC', property: 'price_adjustment_create_time' }],
  });
}

const pricesIn = (draft: PriceAdjustmentDraft) => {
  const { level, details } = sentAdjustment(draft);
  return { level, details: details.map((line, place) => ({ ...line, goods: lineKey(draft.details[place]!) })) };
};

/**
 * Finds saved adjustments with the same prices, branches and start. Rows may lack branches or time. All states are
 * searched, as the adjustment may have been audited already.
 */
async function findAlike(draft: PriceAdjustmentDraft, at?: number): Promise<Alike[]> {
  const { applied_branch, effective_date } = sentAdjustment(draft);
  const found = await listPriceAdjustments({
    page_number: 1,
    page_size: 100,
    days: daysAround(at),
    applied_branch_nums: applied_branch,
  });
  const branchesIn = (numbers: readonly (number | undefined)[]) => [...numbers].sort().join();
  const minuteOf = (time: string) => time.replace('T', ' ').slice(0, 16);
  const similar = found.filter(
    ({ price_adjustment_applied_branch: branches, price_adjustment_effective_date: date }) =>
      (!branches || branchesIn(branches.map((each) => each?.branch_num)) === branchesIn(applied_branch)) &&
      (!date || minuteOf(date) === minuteOf(effective_date)),
  );
  return alike(
    similar,
    'price_adjustment_fid',
    async ({ price_adjustment_fid }) =>
      holdsSent(pricesIn(openedAdjustment(await priceAdjustmentRead(price_adjustment_fid))), pricesIn(draft)),
    'price_adjustment_creator',
  );
}

const lockOf = (number: string): TakeLock =>
  centerLock(getSession().unionUser.company.new_interface_flag === false ? '调价单' : 'RETAIL-商品调价', number);

/** A draft whose audit was refused is saved, so others may have opened or changed it. */
const holdsSaved: DocumentCheck<PriceAdjustmentDraft> = async ({ number, saved, attempt }) => {
  if (!number || saved) return true;
  await loadDraft({
    slice: posPriceAdjustmentSlice,
    lock: lockOf(number),
    screens: ['retail/pos-price-adjustment/order'],
  });
  // After a save without a reply the record may not contain the draft.
  const tried = attempt?.state === 'sent' ? undefined : (attempt?.tried as PriceAdjustmentDraft | undefined);
  const now = openedAdjustment(await priceAdjustmentRead(number));
  const isOurs = !tried || holdsSent(pricesIn(now), pricesIn(tried));
  return isOurs || confirm($t({ defaultMessage: '单据已被他人修改，继续会覆盖这些修改，是否继续?' }));
};

/** How a price adjustment is saved. It has no request id: after a lost reply it is found by its branches and day. */
export const tillPriceKind: SavedKind<PriceAdjustmentDraft, string | number> = {
  number: { get: ({ number }) => number || undefined, set: (draft, number = '') => ({ ...draft, number }) },
  checks: [
    isAuthorized,
    isComplete,
    holdsSaved,
    endsLater,
    hasPrices,
    withPricesOfToday,
    asksAboutLevels,
    asksAboutPromoted,
  ],
  send: (draft) => priceAdjustmentSave(sentAdjustment(draft)),
  numberIn: (number) => number,
  find: findAlike,
  audit: (price_adjustment_fid) =>
    priceAdjustmentAudit({ price_adjustment_fid, login_branch_num: getSession().user.branchNum }),
  isAudited: async ({ number }) => (await priceAdjustmentRead(number)).state !== 'CREATED',
  // Keeps the branches, as the next adjustment is often for the same ones.
  cleared: (draft) => ({ ...draft, number: '', details: [], attempt: undefined, saved: undefined }),
};

export const tillPriceOpening = (number: string): Opening<PriceAdjustmentDraft> => ({
  slice: posPriceAdjustmentSlice,
  key: number,
  read: async () => openedAdjustment(await priceAdjustmentRead(number)),
  lock: lockOf(number),
  isEditable: (draft) => isPriceAdjustmentPending(draft) && (mayAdjustPrices('编辑') || mayAdjustPrices('审核')),
});

/**
 * Returns whether the adjustment was created at a branch of the user and only applies to the user's branches. Shows a
 * message if not.
 */
export const arePricesOurs = ({ saved }: PriceAdjustmentDraft): boolean =>
  checkBranchRangeEdit(saved ?? {}, { orderAppliedBranchsKey: 'applied_branch' });
