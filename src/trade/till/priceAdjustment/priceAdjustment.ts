import { draftLines } from '#/documents/draftLines';
import { lineKey } from '#/services/documents/lineKey';
import type { Attempt } from '#/services/documents/orderFields';
import type { GoodsRecord } from '#/services/goods/records';
import { defineSlice, upgraded } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { SavedPriceAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import type { LEVEL_FIELDS, NoticeTime, PriceLevel, ReturnType } from '#/trade/till/priceAdjustment/priceLevels';

type LinePrice = (typeof LEVEL_FIELDS)[PriceLevel][number];

/** New prices of one product or grade, with those before. */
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
  /** What the product record allows; 0 or nothing is no bound. */
  itemMinPrice?: number;
  itemMaxPrice?: number;
  lastInPrice?: number;
  /** The prices that somebody has given it, also where they are those from before. */
  typed?: PriceLevel[];
}

export interface AppliedBranch {
  branchNum: number;
  branchName: string;
}

/** New prices at the tills of some branches. Times are those of the user's clock, "YYYY-MM-DD HH:mm:ss". */
export interface PriceAdjustmentDraft {
  /** Empty before the first save. */
  number: string;
  details: PriceAdjustmentLine[];
  appliedBranches: AppliedBranch[];
  effectiveDate: string;
  /** Empty where the prices stay. */
  invalidTime: string;
  priceAdjustmentReturnType: ReturnType;
  /** When people are told to change the price tags. */
  noticeTimeTypes: NoticeTime[];
  /** The prices that change. All others stay as each branch has them. */
  level: PriceLevel[];
  attempt?: Attempt;
  /** The adjustment as it was read, where it was saved before. */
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
/** Earlier versions kept what was chosen with its names, and branches in the names of the wire. */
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
    /** Whoever starts over with the goods makes another adjustment. */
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
