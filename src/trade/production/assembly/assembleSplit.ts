import type { Attempt, OrderHead } from '#/services/documents/orderFields';
import type { KitMember, OrderLine } from '#/services/goods/records';
import { defineSlice, merge, upgraded } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

export interface AssembleSplitLine extends OrderLine {
  /** The sales price, by which a split divides the money between the parts. */
  itemSalePrice: number;
  itemInventoryQty: number;
  /** The money worked out by the back office, only on saved orders. */
  itemMoney?: number;
}

/** An order to assemble a kit from its parts or to split it, within one storehouse. */
export interface AssembleSplitOrder extends OrderHead {
  assembleSplitType: '组合' | '拆分';
  storehouseNum: number;
  storehouseName: string;
  itemNum: number;
  itemName: string;
  itemUnit: string;
  itemCostMode?: string;
  itemBarcode?: string;
  /** Joined by ",", only on saved orders. */
  itemBarcodes?: string;
  assembleSplitUseUnit: string;
  assembleSplitUseRate: number;
  assembleSplitUseAmount: number;
  assembleSplitAmount: number;
  /** The price of one base unit. Absent for a kit that had no cost when its order was made. */
  assembleSplitPrice?: number;
  assembleSplitAssistUnit?: string;
  assembleSplitAssistAmount?: number;
  assembleSplitLotNumber?: string;
  itemInventoryQty?: number;
  posItemKits?: KitMember[];
  details: AssembleSplitLine[];
}

/** The orders of a document. New ones are saved together, a saved one is opened alone. */
export interface AssembleSplitState {
  orders: AssembleSplitOrder[];
  attempt?: Attempt;
}

const initialState: AssembleSplitState = { orders: [] };

/** Earlier versions stored a single order in a field of its own. */
function withOnlyOrder(stored: Partial<AssembleSplitState> & { order?: AssembleSplitOrder }): AssembleSplitState {
  const { order, orders = [], ...rest } = stored;
  return { ...rest, orders: order?.itemNum && !orders.length ? [order] : orders };
}

export const assembleSplitSlice = defineSlice({
  key: 'assembleSplit',
  initialState,
  reducers: { setState: merge<AssembleSplitState>, clear: () => initialState },
  stored: upgraded<AssembleSplitState>(withOnlyOrder),
  stamped: true,
  work: ({ orders }) => ({
    name: $t({ defaultMessage: '组合拆分单' }),
    facts: [[$t({ defaultMessage: '仓库：' }), orders[0]?.storehouseName]],
    lines: orders.length,
    memo: orders.map(({ orderMemo }) => orderMemo).join(''),
  }),
});
