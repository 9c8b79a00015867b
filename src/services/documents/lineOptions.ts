import type { LineOptions } from '#/services/documents/lineRules';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import type { Setting } from '#/services/session/setting';

type Switch = { [Key in keyof Setting]: Setting[Key] extends boolean ? Key : never }[keyof Setting];
type FixedPrice = `itemFixAssist${'Cost' | 'Transfer' | 'Wholesale'}Price`;

/** How the lines of one kind of document are edited. */
interface LineKind {
  /** Lines in the assist unit keep their own rate while all of these settings are on. Without the list they don't. */
  assistRate?: readonly Switch[];
  /** The same for lines that name a lot. */
  lotRate?: readonly Switch[];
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

const KINDS = {
  transfer: {
    assistRate: ASSIST,
    lotRate: LOT,
    fixedPrice: 'itemFixAssistTransferPrice',
    adjusts: true,
    rounding: roundUsePrice,
  },
  adjustment: { assistRate: ASSIST, lotRate: LOT, adjusts: true },
  purchase: { assistRate: ASSIST, fixedPrice: 'itemFixAssistCostPrice', adjusts: true },
  receipt: { assistRate: ASSIST, lotRate: LOT, fixedPrice: 'itemFixAssistCostPrice', adjusts: true },
  purchaseReturn: { assistRate: [], adjusts: true },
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

/** What the options of a line depend on, besides the line itself and the settings. */
export interface LineSubject {
  kind: keyof typeof KINDS;
  /** The goods' record, where the screen has read one. */
  goods?: Pick<GoodsRecord, 'itemAssistUnit' | 'itemCostMode' | FixedPrice>;
  /** The line has to name its lot. */
  isLotLine?: boolean;
}

const AVERAGED = ['加权平均法', '最后进价法', '先进先出法'];

/** The options of `useItemState` for a line as it is now. */
export function lineOptions(line: OrderLine, { kind, goods, isLotLine = false }: LineSubject, setting: Setting) {
  const { assistRate, lotRate, fixedPrice, adjusts, integerOnly, rounding }: LineKind = KINDS[kind];
  const areOn = (switches?: readonly Switch[]) => !!switches?.every((name) => setting[name]);
  const assistUnit = goods?.itemAssistUnit ?? line.itemAssistUnit;
  const costMode = line.itemCostMode ?? goods?.itemCostMode ?? '';
  const isAssisted = !!assistUnit && assistUnit === line.itemUseUnit;
  return {
    cascade: !(isAssisted && areOn(assistRate)) && !(isLotLine && areOn(lotRate)),
    autoAdjustUseUnit: !!adjusts && !assistUnit && AVERAGED.includes(costMode),
    changeQtyFixUsePrice: !!assistUnit && setting.enableAssistUnit && !!fixedPrice && !!goods?.[fixedPrice],
    integerOnly: !!integerOnly && setting[integerOnly],
    formatOriginUsePrice: rounding && ((usePrice) => rounding(usePrice, setting)),
  } satisfies LineOptions & { cascade: boolean };
}
