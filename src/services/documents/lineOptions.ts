import type { LineChange, LineOptions } from '#/services/documents/lineRules';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { isWeight } from '#/services/goods/units';
import type { Setting } from '#/services/session/setting';

type Switch = { [Key in keyof Setting]: Setting[Key] extends boolean ? Key : never }[keyof Setting];
type FixedPrice = `itemFixAssist${'Cost' | 'Transfer' | 'Wholesale'}Price`;

/** The rules for the lines of one kind of document. */
interface LineKind {
  /**
   * The settings with which lines in the assist unit keep their own rate, if all are on. Without the list they never
   * do.
   */
  assistRate?: readonly Switch[];
  /**
   * The settings with which lines that name a lot keep their own rate, if all are on. Without the list they never do.
   */
  lotRate?: readonly Switch[];
  /** In the assist unit only goods that are weighed have a rate of their own. */
  weighedOnly?: boolean;
  /** The goods' field that fixes the price of the assist unit. */
  fixedPrice?: FixedPrice;
  /** Goods at an average cost are counted in the base unit when the use quantity has too many decimals. */
  adjusts?: boolean;
  /** The setting that allows whole use quantities only. */
  integerOnly?: Switch;
  rounding?: (usePrice: number, setting: Setting) => number;
}

const ASSIST = ['enableAssistUnit'] as const;
const LOT = ['enableInventoryLnDetailRate'] as const;

export const LINE_KINDS = {
  transfer: {
    assistRate: ASSIST,
    lotRate: LOT,
    fixedPrice: 'itemFixAssistTransferPrice',
    adjusts: true,
    rounding: roundUsePrice,
  },
  adjustment: { assistRate: ASSIST, lotRate: LOT, adjusts: true },
  purchase: { assistRate: ASSIST, fixedPrice: 'itemFixAssistCostPrice', adjusts: true },
  delivery: { assistRate: ASSIST, fixedPrice: 'itemFixAssistCostPrice', adjusts: true },
  deliveryReceipt: { assistRate: ASSIST, lotRate: LOT, fixedPrice: 'itemFixAssistCostPrice', adjusts: true },
  receipt: { assistRate: ASSIST, lotRate: LOT, fixedPrice: 'itemFixAssistCostPrice', adjusts: true },
  transferReceipt: { assistRate: ASSIST, lotRate: LOT },
  application: {},
  purchaseReturn: { assistRate: [], weighedOnly: true, lotRate: LOT, adjusts: true },
  assembly: { assistRate: ['enableAssistUnit', 'enableAssistQty'] },
  process: { assistRate: [] },
  wholesale: {
    assistRate: ASSIST,
    lotRate: ['allowChangeQty', 'enableInventoryLnDetailRate'],
    fixedPrice: 'itemFixAssistWholesalePrice',
  },
  claim: { assistRate: [] },
  clientOrder: { integerOnly: 'wholesaleBookIntegerOnly' },
} as const satisfies Record<string, LineKind>;

/** The data that a change of a line depends on, besides the line itself and the settings. */
export interface LineSubject<Line extends OrderLine = OrderLine> {
  kind: keyof typeof LINE_KINDS;
  /** The goods' record, if the screen has read it. */
  goods?: Pick<GoodsRecord, 'itemAssistUnit' | 'itemCostMode' | FixedPrice>;
  /** The line has to name its lot. */
  isLotLine?: boolean;
  /** Whether the line keeps a rate of its own, if that doesn't follow from its kind. */
  hasOwnRate?: boolean;
  /** The quantity comes from another document, such as the receipt of returned goods. */
  isSettled?: boolean;
  /** Returns the quantity that is still to come on a received line. A red order expects less than 0. */
  toCome?(line: Line): number;
  /** Adds what only this kind changes after a new quantity, unit, lot or price. The money is calculated after it. */
  follow?(line: Line, change: LineChange, before: Line): Line;
  /** Returns the money of a line, where that isn't its base quantity at the base price. */
  money?(line: Line): number;
}

const AVERAGED = ['加权平均法', '最后进价法', '先进先出法'];

/** Returns the options of the rules for a line. `cascade` is off for lines that keep a rate of their own. */
export function lineOptions(
  line: OrderLine,
  { kind, goods, isLotLine = false, hasOwnRate, isSettled }: LineSubject,
  setting: Setting,
) {
  const { assistRate, weighedOnly, lotRate, fixedPrice, adjusts, integerOnly, rounding }: LineKind = LINE_KINDS[kind];
  const areOn = (switches?: readonly Switch[]) => !!switches?.every((name) => setting[name]);
  const assistUnit = goods?.itemAssistUnit ?? line.itemAssistUnit;
  const costMode = line.itemCostMode ?? goods?.itemCostMode ?? '';
  const isAssisted = !!assistUnit && assistUnit === line.itemUseUnit && (!weighedOnly || isWeight(line.itemUnit));
  return {
    cascade: !(hasOwnRate ?? ((isAssisted && areOn(assistRate)) || (isLotLine && areOn(lotRate)))),
    autoAdjustUseUnit: !!adjusts && !assistUnit && AVERAGED.includes(costMode),
    changeQtyFixUsePrice: !!assistUnit && setting.enableAssistUnit && !!fixedPrice && !!goods?.[fixedPrice],
    integerOnly: !!integerOnly && setting[integerOnly],
    isSettled,
    formatOriginUsePrice: rounding && ((usePrice) => rounding(usePrice, setting)),
  } satisfies LineOptions & { cascade: boolean };
}
