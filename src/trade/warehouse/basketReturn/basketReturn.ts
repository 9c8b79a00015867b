import type { BranchName } from '#/components/picker/pickers';
import type { GalleryImage } from '#/services/documents/images';
import type { Attempt } from '#/services/documents/orderFields';
import { product, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { BasketInventoryLine, ReturnedBaskets } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import type { CentreClient } from '#/trade/warehouse/logisticsService';
import { mapItemWithId } from '#/trade/warehouse/warehouse';

/** The baskets of one kind, as a row of the entry. */
export type EnteredBaskets = ReturnedBaskets & { _id: string };

/** What the centre has set for returns. */
export interface ReturnRules {
  /** A driver takes the baskets and shows a code. */
  needsDriver?: boolean;
  /** A store returns no more than it has. */
  staysInStock?: boolean;
}

/** A return that isn't done with. */
export interface ReturnDraft {
  /** The store; the user's own branch unless given. */
  branch?: BranchName;
  /** The store as its centre knows it. */
  client?: CentreClient;
  baskets: EnteredBaskets[];
  images: GalleryImage[];
  rules: ReturnRules;
  /** The centre has the application. Only its pictures are still to be sent, so nothing else may change. */
  basketReturnOrderFid?: string;
  attempt?: Attempt;
}

const initialState: ReturnDraft = { baskets: [], images: [], rules: {} };

/** The device keeps it: after a lost reply nobody may forget that the centre may have the application. */
export const basketReturnSlice = defineSlice({
  key: 'basketReturn',
  initialState,
  reducers: { setState: merge<ReturnDraft> },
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

/** Whether something was entered, or sent, that isn't done with. */
export const isBasketReturnBegun = (draft: ReturnDraft): boolean =>
  hasCounts(draft) || draft.images.length > 0 || draft.attempt?.state === 'sent';

/** Keeps the store and its rules, and drops what was entered. */
export const emptied = ({ baskets, ...draft }: ReturnDraft): ReturnDraft => ({
  ...initialState,
  branch: draft.branch,
  client: draft.client,
  rules: draft.rules,
  baskets: baskets.map(({ returnQty: _, lossQty: __, ...line }) => line),
});

/** Says what is missing, the first thing only. */
export function missingInReturn(draft: ReturnDraft): string | undefined {
  if (!hasCounts(draft)) return $t({ defaultMessage: '请填写还筐数量和报损数量' });
  return storeOf(draft).branchName ? undefined : $t({ defaultMessage: '请选择申请门店' });
}

/** What a store has, and how its centre wants it back. */
export interface StoreBaskets {
  client: CentreClient;
  baskets: readonly BasketInventoryLine[];
  rules?: ReturnRules;
}

/** A container has one line. Its key outlives the app, as the draft does. */
const lineOf = (baskets: ReturnedBaskets): EnteredBaskets => mapItemWithId(baskets, String(baskets.containerNum));

/** Lays what was entered already over what the store has now. */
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

/** The container as the last line; nothing where it is a line already. */
export function withContainer(draft: ReturnDraft, container: BasketInventoryLine): ReturnDraft | undefined {
  if (draft.baskets.some(({ containerNum }) => containerNum === container.containerNum)) return undefined;
  const line = lineOf({ ...container, containerPrice: container.containerPrice || 0 });
  return { ...draft, baskets: [...draft.baskets, line] };
}

/** Takes over what was counted. The stock may have been read again since. */
export const withCounts = (draft: ReturnDraft, { containerNum, returnQty, lossQty }: ReturnedBaskets): ReturnDraft => ({
  ...draft,
  baskets: draft.baskets.map((line) => (line.containerNum === containerNum ? { ...line, returnQty, lossQty } : line)),
});

/** Why a line can't be as it was entered. */
export function objectionTo({ qty, returnQty = 0, lossQty = 0 }: ReturnedBaskets, rules: ReturnRules) {
  const isWhole = (quantity: number) => Number.isInteger(quantity) && quantity >= 0;
  if (!isWhole(returnQty) || !isWhole(lossQty)) return $t({ defaultMessage: '请填写正整数！' });
  const isTooMany = rules.staysInStock && returnQty + lossQty > (qty ?? 0);
  return isTooMany ? $t({ defaultMessage: '不允许超过在库数量！' }) : undefined;
}

/** What baskets are worth, as screens show it. */
export const depositOf = (price: number | undefined, quantity: number | undefined): number =>
  round(product(price || 0, quantity || 0), 2);

interface Counted {
  price?: number;
  returned?: number;
  lost?: number;
}

/** Money is added up exactly and rounded once. */
export function basketTotals(lines: readonly Counted[]) {
  const worth = (quantity: 'returned' | 'lost') =>
    round(sum(lines.map((line) => product(line.price || 0, line[quantity] || 0))), 2);
  return {
    returned: { quantity: sum(lines.map(({ returned }) => returned)), money: worth('returned') },
    lost: { quantity: sum(lines.map(({ lost }) => lost)), money: worth('lost') },
  };
}
