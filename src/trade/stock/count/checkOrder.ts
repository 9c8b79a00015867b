import { by, draftLines, type NamedAction, withUuid } from '#/documents/draftLines';
import { byKey, type Moments } from '#/services/documents/changes';
import type { Attempt } from '#/services/documents/orderFields';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { CheckOrderScope, CheckOrderUnit, StockTakingOrder } from '#/trade/stock/count/stockTaking';

/** A product on a shelf, with its quantities of the first count, the sample and the second count. */
export interface CheckOrderLine {
  checkOrderDetailNum: number;
  itemNum: number;
  itemName: string;
  itemSpec?: string;
  itemUnit: string;
  itemBarcode?: string;
  itemGradeNum?: number;
  /** The unit that the line is counted in. */
  itemInventoryUnit: string;
  itemInventoryRate: number;
  firstUseQty: number;
  secondUseQty?: number;
  repeatUseQty: number;
  itemMemo: string;
  inventoryQty?: number;
}

export const noOrder = {
  branchName: '',
  branchNum: 0,
  checkOrderCreator: '',
  /** The users who count and who count samples. */
  checkOrderFirstOperator: '',
  checkOrderSecondOperator: '',
  checkOrderMemo: '',
  checkOrderMissionFid: '',
  checkOrderShelveNum: '',
  checkOrderStatus: '' as '' | '预盘中' | '预盘完成' | '复盘中' | '复盘完成',
  checkOrderType: '预盘单' as '预盘单' | '复盘单',
  finish: false,
  preCheckOrderDetails: [] as CheckOrderLine[],
  storehouseName: '',
  storehouseNum: 0,
};

export type CheckOrder = typeof noOrder & {
  checkOrderUnit?: CheckOrderUnit;
  checkOrderScope?: CheckOrderScope;
  checkOrderExtendParam?: StockTakingOrder['checkOrderExtendParam'];
  /** In copy mode each tap or scan adds one. */
  checkOrderMode?: '普通模式' | '抄录模式';
  preCheckOrderFid?: string;
  uuid?: string;
  attempt?: Attempt;
};

/** The count of a shelf on the device. */
export interface ShelfCount {
  order: CheckOrder;
  /** Whether there are unsaved changes. */
  storage: boolean;
  /** The lines of a saved count as they were read, to find the changes made on this device. */
  opened?: CheckOrderLine[];
}
const initialState: ShelfCount = { order: noOrder, storage: false };
type State = ShelfCount;

const rules = draftLines<State, CheckOrderLine>({
  lines: ({ order }) => order.preCheckOrderDetails,
  same: by('checkOrderDetailNum'),
  merge: true,
});

function changed(state: State, uuid: string): void {
  state.order.uuid ??= uuid;
  state.storage = true;
}

export const checkOrderSlice = defineSlice({
  key: 'checkOrder',
  initialState,
  reducers: {
    setState: merge<State>,
    setItem: {
      prepare: withUuid<CheckOrderLine>,
      reducer(state: State, { payload, meta }: NamedAction<CheckOrderLine>) {
        rules.put(state, payload);
        changed(state, meta.uuid);
      },
    },
    removeItem: {
      prepare: withUuid<Pick<CheckOrderLine, 'checkOrderDetailNum'>>,
      reducer(state: State, { payload, meta }: NamedAction<Pick<CheckOrderLine, 'checkOrderDetailNum'>>) {
        const gone = rules.take(state, (line) => line.checkOrderDetailNum === payload.checkOrderDetailNum);
        if (gone) changed(state, meta.uuid);
      },
    },
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order, storage }) => ({
    name: order.checkOrderType === '复盘单' ? $t({ defaultMessage: '复盘单' }) : $t({ defaultMessage: '预盘单' }),
    facts: [
      [$t({ defaultMessage: '门店：' }), order.branchName],
      [$t({ defaultMessage: '货架号：' }), order.checkOrderShelveNum],
    ],
    lines: storage ? order.preCheckOrderDetails.length : 0,
    memo: storage ? order.checkOrderMemo : '',
  }),
});

/** Returns the number for a new line: one more than the highest, so that removed lines don't lead to duplicates. */
export const nextLineNumber = (lines: CheckOrderLine[]): number =>
  Math.max(0, ...lines.map(({ checkOrderDetailNum }) => checkOrderDetailNum)) + 1;

const layLines = byKey<CheckOrderLine>((line) =>
  [line.checkOrderDetailNum, line.itemNum, line.itemGradeNum ?? ''].join(),
);

/**
 * Merges the lines counted here into the current ones of the back office. New lines with a number in use get another
 * one.
 */
export function mergeShelfLines(moments: Moments<CheckOrderLine[]>): CheckOrderLine[] {
  const lines = layLines(moments);
  const taken = new Set<number>();
  let next = nextLineNumber(lines);
  return lines.map((line) => {
    const checkOrderDetailNum = taken.has(line.checkOrderDetailNum) ? next++ : line.checkOrderDetailNum;
    taken.add(checkOrderDetailNum);
    return { ...line, checkOrderDetailNum };
  });
}
