import dayjs from 'dayjs';
import { checkBranchRangeEdit } from '#/components/filter/checkBranchRangeEdit';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { type Alike, alike, holdsSent } from '#/documents/alike';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { Fact } from '#/documents/DocumentRow';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening, type TakeLock, useDocument } from '#/documents/openDocument';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { daysAround } from '#/services/dates/daysAround';
import { lineKey } from '#/services/documents/lineKey';
import { priceProblem } from '#/services/documents/priceProblem';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type NewPrice, newPrices } from '#/trade/till/newPrices';
import { getRowItemKey, variantNum } from '#/trade/till/posVariant';
import { endsLater } from '#/trade/till/priceAdjustment/adjustmentTime';
import {
  type PriceAdjustmentDraft,
  type PriceAdjustmentLine,
  posPriceAdjustmentSlice,
} from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  type AdjustmentRight,
  adjustmentRight,
  type PriceAdjustmentQuery,
  type PriceConflict,
  policyPriceAdjustmentCheckPolicy,
  priceAdjustmentAudit,
  priceAdjustmentPage,
  priceAdjustmentRead,
  priceAdjustmentSave,
} from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { openedAdjustment, sentAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentWire';
import { chosenNames, LEVEL_FIELDS, levelNames, SALE_LEVELS } from '#/trade/till/priceAdjustment/priceLevels';
import { isTyped, withPricesOfToday } from '#/trade/till/priceAdjustment/pricesOfToday';
import { retailBusinessParamRead } from '#/trade/till/retailBusinessService';
import { createdBetween } from '#/trade/till/retailDays';

export const mayAdjustPrices = (right: AdjustmentRight): boolean => may(adjustmentRight(right));

/** New prices for the tills that are being worked on: the unfinished ones or saved ones. */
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

/** An audit needs its own right, a save that of editing. */
const isAuthorized: DocumentCheck<PriceAdjustmentDraft> = (_, { audit }) =>
  mayAdjustPrices(audit ? '审核' : '编辑') || $t({ defaultMessage: '当前用户无权限，请联系管理员' });

/** Without branches an adjustment would be for all of them. */
const isComplete: DocumentCheck<PriceAdjustmentDraft> = ({ saved, appliedBranches, level }) =>
  !!saved || (appliedBranches.length > 0 && level.length > 0) || $t({ defaultMessage: '请选择应用门店和调整级别' });

/** The prices that somebody has given the goods, at every level that changes. */
const changedPrices = ({ details, level }: PriceAdjustmentDraft): NewPrice[] =>
  details.flatMap((line) =>
    SALE_LEVELS.filter((each) => level.includes(each) && isTyped(line, each)).map((each) => {
      const [now, before] = LEVEL_FIELDS[each];
      const { itemNum, itemName, lastInPrice: cost } = line;
      return { itemNum, itemName, before: line[before], price: line[now], cost };
    }),
  );

/** A till would give away what has lost its price. */
const hasPrices: DocumentCheck<PriceAdjustmentDraft> = (draft) => {
  for (const { itemName, price } of changedPrices(draft)) {
    const problem = priceProblem(price, $t({ defaultMessage: '售价' }));
    if (problem) return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName, problem });
  }
  return true;
};

/** A later day than today, on which the prices are meant to begin. */
export const awaitedDay = ({ effectiveDate }: PriceAdjustmentDraft, now = dayjs()): string | undefined =>
  now.isBefore(effectiveDate) ? effectiveDate.slice(0, 16).replace('T', ' ') : undefined;

const asksAboutLevels: DocumentCheck<PriceAdjustmentDraft> = (draft, { audit }) => {
  const { level, appliedBranches } = draft;
  const question = audit ? $t({ defaultMessage: '请确认审核调价单?' }) : $t({ defaultMessage: '请确认保存调价单?' });
  const branches = appliedBranches.length
    ? $t({ defaultMessage: '{count}家门店' }, { count: appliedBranches.length })
    : $t({ defaultMessage: '所有门店' });
  const effect = $t(
    { defaultMessage: '将调整{branches}的{levels}' },
    { branches, levels: chosenNames(levelNames(), level) },
  );
  if (!audit) return confirm(`${question}\n${effect}`);
  const { warnings, facts } = newPrices(changedPrices(draft));
  const begin: Fact = [$t({ defaultMessage: '生效时间：' }), draft.effectiveDate.slice(0, 16).replace('T', ' ')];
  return confirmKnowing(`${question}\n${effect}`, { warnings, facts: [begin, ...facts] });
};

const conflictText = (conflict: PriceConflict): string =>
  $t(
    {
      defaultMessage:
        '商品[{itemName}]已参与[{policyType}][{policyNo}],本次调价价格为[{regularPrice}],促销特价为[{specialPrice}]',
    },
    {
      itemName: conflict.item_name,
      policyType: conflict.policy_type,
      policyNo: conflict.policy_no,
      regularPrice: conflict.regular_price,
      specialPrice: conflict.special_price,
    },
  );

const askAboutPromoted = (conflicts: readonly PriceConflict[]): Promise<'keep' | 'leave out' | undefined> =>
  new Promise((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '是否过滤已促销的商品不进行调价?' }),
      conflicts.map(conflictText).join('\n'),
      [
        { text: $t({ defaultMessage: '不过滤' }), onPress: () => resolve('keep') },
        { text: $t({ defaultMessage: '过滤' }), onPress: () => resolve('leave out') },
      ],
      'warning',
      { autoScrollHeight: 300, onClose: () => resolve(undefined) },
    ),
  );

/** Goods whose standard price changes may be in a running promotion. What is left out of the save stays on the screen until it is done. */
const asksAboutPromoted: DocumentCheck<PriceAdjustmentDraft> = async (draft) => {
  const repriced = draft.level.includes('LEVEL_1') ? draft.details.filter((line) => isTyped(line, 'LEVEL_1')) : [];
  const settings = repriced.length ? await retailBusinessParamRead() : undefined;
  if (!settings?.price_adjustment_check_policy) return true;
  const conflicts = await policyPriceAdjustmentCheckPolicy({
    applied_branch_nums: sentAdjustment(draft).applied_branch,
    details: repriced.map((line) => ({ ...variantNum(line), regular_price: line.regularPrice })),
  });
  if (!conflicts.length) return true;
  const answer = await askAboutPromoted(conflicts);
  if (answer !== 'leave out') return answer === 'keep';
  const promoted = new Set(conflicts.map((each) => getRowItemKey(each.pos_variant_num)));
  const details = draft.details.filter((line) => !promoted.has(getRowItemKey(variantNum(line))));
  if (details.length) return { doc: { ...draft, details }, next: 'goOn' };
  Modal.error($t({ defaultMessage: '过滤后，商品调价明细为空，不可保存，请重新选择商品' }));
  return { doc: { ...draft, details }, next: 'stop' };
};

interface Asked extends Pick<PriceAdjustmentQuery, 'page_number' | 'page_size' | 'applied_branch_nums' | 'states'> {
  days: Parameters<typeof createdBetween>;
  number?: string;
}
/** Saved adjustments, newest first. */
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
 * Those for the same branches, from the same minute on. What a row doesn't tell doesn't count, and neither does its state:
 * a colleague may have audited it already.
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
  return alike(similar, 'price_adjustment_fid', async ({ price_adjustment_fid }) =>
    holdsSent(pricesIn(openedAdjustment(await priceAdjustmentRead(price_adjustment_fid))), pricesIn(draft)),
  );
}

const lockOf = (number: string): TakeLock =>
  centerLock(getSession().unionUser.company.new_interface_flag === false ? '调价单' : 'RETAIL-商品调价', number);

/** A draft whose audit was refused is saved, so that a colleague may have it open by now, or has changed it. */
const holdsSaved: DocumentCheck<PriceAdjustmentDraft> = async ({ number, saved, attempt }) => {
  if (!number || saved) return true;
  await loadDraft({
    slice: posPriceAdjustmentSlice,
    lock: lockOf(number),
    screens: ['retail/pos-price-adjustment/order'],
  });
  const tried = attempt?.tried as PriceAdjustmentDraft | undefined;
  const now = openedAdjustment(await priceAdjustmentRead(number));
  const isOurs = !tried || holdsSent(pricesIn(now), pricesIn(tried));
  return isOurs || confirm($t({ defaultMessage: '单据已被他人修改，继续会覆盖这些修改，是否继续?' }));
};

/** How new prices are saved. They have no request id: those whose reply was lost are found by their branches and day. */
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
  numberIn: String,
  find: findAlike,
  audit: (price_adjustment_fid) =>
    priceAdjustmentAudit({ price_adjustment_fid, login_branch_num: getSession().user.branchNum }),
  isAudited: async ({ number }) => (await priceAdjustmentRead(number)).state !== 'CREATED',
  // The next adjustment is often for the same branches.
  cleared: (draft) => ({ ...draft, number: '', details: [], attempt: undefined, saved: undefined }),
};

export const tillPriceOpening = (number: string): Opening<PriceAdjustmentDraft> => ({
  slice: posPriceAdjustmentSlice,
  key: number,
  read: async () => openedAdjustment(await priceAdjustmentRead(number)),
  lock: lockOf(number),
  isEditable: (draft) => isPriceAdjustmentPending(draft) && (mayAdjustPrices('编辑') || mayAdjustPrices('审核')),
});

/** Whether saved prices were made at, and are for, branches of the user only. Says so where they aren't. */
export const arePricesOurs = ({ saved }: PriceAdjustmentDraft): boolean =>
  checkBranchRangeEdit(saved ?? {}, { orderAppliedBranchsKey: 'applied_branch' });
