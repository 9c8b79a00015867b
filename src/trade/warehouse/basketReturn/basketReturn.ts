import type { BranchName } from '#/components/picker/pickers';
import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import { product, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { BasketInventoryLine, ReturnedBaskets } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import type { CentreClient } from '#/trade/warehouse/logisticsService';
import { mapItemWithId } from '#/trade/warehouse/warehouse';

/** The baskets of one kind, as a row of the form. */
export type EnteredBaskets = ReturnedBaskets & { _id: string };

/** The settings of the centre for returns. */
export interface ReturnRules {
  /** Whether a driver takes the baskets and shows a code. */
  needsDriver?: boolean;
  /** Whether a store can't return more baskets than it has. */
  staysInStock?: boolean;
}

export interface ReturnDraft {
  /** The store; the user's own branch unless given. */
  branch?: BranchName;
  /** The store's record at its centre. */
  client?: CentreClient;
  baskets: EnteredBaskets[];
  images: GalleryImage[];
  rules: ReturnRules;
  /**
   * The number of the saved application. Once it is known, only pictures are still sent and nothing else can be
   * changed.
   */
  basketReturnOrderFid?: string;
  attempt?: Attempt;
}

const initialState: ReturnDraft = { baskets: [], images: [], rules: {} };

/** The device stores the draft, as after a lost reply and a restart the application may already exist. */
export const basketReturnSlice = defineSlice({
  key: 'basketReturn',
  initialState,
  reducers: {},
  stored: true,
  stamped: true,
  work: (draft) => ({
    name: $t({ defaultMessage: '退筐单' }),
    lines: draft.baskets.filter(isCounted).length,
    pictures: draft.images,
  }),
});

export function storeOf({ branch }: ReturnDraft): BranchName {
  if (branch) return branch;
  const { branchNum, branchName } = getSession().user;
  return { branchNum, branchName };
}

const isCounted = ({ returnQty = 0, lossQty = 0 }: ReturnedBaskets): boolean => returnQty > 0 || lossQty > 0;

export const hasCounts = ({ baskets }: ReturnDraft): boolean => baskets.some(isCounted);

/** Whether the draft has entries, or was sent without a reply. */
export const isBasketReturnBegun = (draft: ReturnDraft): boolean =>
  hasCounts(draft) || draft.images.length > 0 || draft.attempt?.state === 'sent';

export const picturesOf = ({ images }: ReturnDraft): GalleryImage[] => images.filter(({ deleted }) => !deleted);

/** Whether the application is saved, and its pictures aren't. */
export const lacksPictures = (draft: ReturnDraft): boolean =>
  !!draft.basketReturnOrderFid && picturesOf(draft).length > 0;

/** Keeps the store and its rules, and removes all entries. */
export const emptied = ({ baskets, ...draft }: ReturnDraft): ReturnDraft => ({
  ...initialState,
  branch: draft.branch,
  client: draft.client,
  rules: draft.rules,
  baskets: baskets.map(({ returnQty: _, lossQty: __, ...line }) => line),
});

/** Returns the first missing entry as a message. */
export function missingInReturn(draft: ReturnDraft): string | undefined {
  if (!hasCounts(draft)) return $t({ defaultMessage: '请填写还筐数量和报损数量' });
  return storeOf(draft).branchName ? undefined : $t({ defaultMessage: '请选择申请门店' });
}

/** The baskets of a store, with the rules of its centre. */
export interface StoreBaskets {
  client: CentreClient;
  baskets: readonly BasketInventoryLine[];
  rules?: ReturnRules;
}

/** Returns a row. The key is that of the container, as the stored draft needs the same key after a restart. */
const lineOf = (baskets: ReturnedBaskets): EnteredBaskets => mapItemWithId(baskets, String(baskets.containerNum));

/** Merges the entered counts into the current stock of the store. */
export function withBasketStock(draft: ReturnDraft, branch: BranchName, { client, baskets, rules }: StoreBaskets) {
  const entered = new Map(draft.baskets.filter(isCounted).map((line) => [line.containerNum, line]));
  const inStock = baskets.map((line) => {
    const { returnQty, lossQty } = entered.get(line.containerNum) ?? {};
    entered.delete(line.containerNum);
    return lineOf({ ...line, returnQty, lossQty });
  });
  const others = [...entered.values()].map(lineOf);
  return { ...draft, branch, client, rules: { ...draft.rules, ...rules }, baskets: [...inStock, ...others] };
}

/** Returns the draft for a store. Baskets of another store are dropped. */
export const ofStore = (draft: ReturnDraft, branch: BranchName): ReturnDraft =>
  branch.branchNum === storeOf(draft).branchNum ? draft : { ...draft, branch, client: undefined, baskets: [] };

/** Adds a container as the last line. Returns undefined if it already has a line. */
export function withContainer(draft: ReturnDraft, container: BasketInventoryLine): ReturnDraft | undefined {
  if (draft.baskets.some(({ containerNum }) => containerNum === container.containerNum)) return undefined;
  const line = lineOf({ ...container, containerPrice: container.containerPrice || 0 });
  return { ...draft, baskets: [...draft.baskets, line] };
}

/** Takes over the counts only, as the stock may have been read again since. */
export const withCounts = (draft: ReturnDraft, { containerNum, returnQty, lossQty }: ReturnedBaskets): ReturnDraft => ({
  ...draft,
  baskets: draft.baskets.map((line) => (line.containerNum === containerNum ? { ...line, returnQty, lossQty } : line)),
});

/** Returns why the counts of a line can't be accepted. */
export function objectionTo({ qty, returnQty = 0, lossQty = 0 }: ReturnedBaskets, rules: ReturnRules) {
  const isWhole = (quantity: number) => Number.isInteger(quantity) && quantity >= 0;
  if (!isWhole(returnQty) || !isWhole(lossQty)) return $t({ defaultMessage: '请填写正整数！' });
  const isTooMany = rules.staysInStock && returnQty + lossQty > (qty ?? 0);
  return isTooMany ? $t({ defaultMessage: '不允许超过在库数量！' }) : undefined;
}

/** Returns the value of baskets, rounded for display. */
export const depositOf = (price: number | undefined, quantity: number | undefined): number =>
  round(product(price || 0, quantity || 0), 2);

interface Counted {
  price?: number;
  returned?: number;
  lost?: number;
}

/** Returns the totals. Money is summed exactly and rounded once. */
export function basketTotals(lines: readonly Counted[]) {
  const worth = (quantity: 'returned' | 'lost') =>
    round(sum(lines.map((line) => product(line.price || 0, line[quantity] || 0))), 2);
  return {
    returned: { quantity: sum(lines.map(({ returned }) => returned)), money: worth('returned') },
    lost: { quantity: sum(lines.map(({ lost }) => lost)), money: worth('lost') },
  };
}
