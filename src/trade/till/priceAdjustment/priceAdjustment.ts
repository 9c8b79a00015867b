import { draftLines } from '#/documents/draftLines';
import { lineKey } from '#/services/documents/lineKey';
import type { Attempt } from '#/services/documents/orderFields';
import type { GoodsRecord } from '#/services/goods/records';
import { defineSlice, upgraded } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { SavedPriceAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import type { LEVEL_FIELDS, NoticeTime, PriceLevel, ReturnType } from '#/trade/till/priceAdjustment/priceLevels';

type LinePrice = (typeof LEVEL_FIELDS)[PriceLevel][number];

/** The old and the new prices of one product or grade. */
export interface PriceAdjustmentLine
  extends Pick<
      GoodsRecord,
      | 'itemNum'
      | 'itemGradeNum'
      | 'itemName'
      | 'itemSpec'
      | 'itemBarcode'
      | 'itemPinyin'
      | 'itemUnit'
      | 'itemDepartment'
      | 'posImageDTOS'
    >,
    Partial<Record<LinePrice, number>> {
  itemCode?: string;
  /** The limits of the product record; 0 or an absent value means no limit. */
  itemMinPrice?: number;
  itemMaxPrice?: number;
  lastInPrice?: number;
  /** The levels that the user has typed a price for, even if it equals the old one. */
  typed?: PriceLevel[];
}

export interface AppliedBranch {
  branchNum: number;
  branchName: string;
}

/** New prices at the tills of some branches. Times are in the time zone of the user, "YYYY-MM-DD HH:mm:ss". */
export interface PriceAdjustmentDraft {
  /** Empty before the first save. */
  number: string;
  details: PriceAdjustmentLine[];
  appliedBranches: AppliedBranch[];
  effectiveDate: string;
  /** Empty for prices without an end. */
  invalidTime: string;
  priceAdjustmentReturnType: ReturnType;
  /** Times of the reminders to change price tags. */
  noticeTimeTypes: NoticeTime[];
  /** The changed levels. Branches keep their prices of other levels. */
  level: PriceLevel[];
  attempt?: Attempt;
  /** The saved adjustment as it was read. */
  saved?: SavedPriceAdjustment;
}

export const noPriceAdjustment: PriceAdjustmentDraft = {
  number: '',
  details: [],
  appliedBranches: [],
  effectiveDate: '',
  invalidTime: '',
  priceAdjustmentReturnType: 'BEFORE_ADJ',
  noticeTimeTypes: [],
  level: [],
};

type Chosen<Value> = Value | { value: Value };
type StoredBranch = AppliedBranch | { branch_num: number; branch_name: string };
interface StoredAdjustment extends Omit<PriceAdjustmentDraft, 'appliedBranches' | 'level' | 'noticeTimeTypes'> {
  appliedBranches: StoredBranch[];
  level: Chosen<PriceLevel>[];
  noticeTimeTypes: Chosen<NoticeTime>[];
}

const valuesOf = <Value extends string>(chosen: Chosen<Value>[] = []): Value[] =>
  chosen.map((each) => (typeof each === 'string' ? each : each.value));
/** Earlier versions stored chosen values with their names, and branches in the form of the retail service. */
const inNewForm = (stored: Partial<StoredAdjustment>): Partial<PriceAdjustmentDraft> => ({
  ...stored,
  level: valuesOf(stored.level),
  noticeTimeTypes: valuesOf(stored.noticeTimeTypes),
  appliedBranches: (stored.appliedBranches ?? []).map((branch) =>
    'branch_num' in branch ? { branchNum: branch.branch_num, branchName: branch.branch_name } : branch,
  ),
});

const sameGoods = (line: PriceAdjustmentLine, other: PriceAdjustmentLine): boolean => lineKey(line) === lineKey(other);
const lines = draftLines<PriceAdjustmentDraft, PriceAdjustmentLine>({
  lines: ({ details }) => details,
  same: sameGoods,
});

export const posPriceAdjustmentSlice = defineSlice({
  key: 'posPriceAdjustment',
  initialState: noPriceAdjustment,
  reducers: {
    setPosPriceAdjustmentDetails: lines.setItem,
    removePosPriceAdjustmentDetails: lines.removeBy(sameGoods),
    /** Clearing the goods begins another adjustment. */
    clearPosPriceAdjustmentDetails: (state: PriceAdjustmentDraft) => ({
      ...state,
      details: [],
      number: '',
      attempt: undefined,
    }),
  },
  stored: upgraded(inNewForm),
  stamped: true,
  work: ({ details, appliedBranches }) => ({
    name: $t({ defaultMessage: '调价单' }),
    facts: [
      [
        $t({ defaultMessage: '应用门店：' }),
        appliedBranches.map(({ branchName }) => branchName).join($t({ defaultMessage: '，' })),
      ],
    ],
    lines: details.length,
  }),
});
