import { draftLines } from '#/documents/draftLines';
import { lineKey } from '#/services/documents/lineKey';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';

interface StorehouseTransferLine extends OrderLine {
  /** The lot of the goods in the storehouse that receives them. */
  itemInLotNumber?: string;
}

/** Goods moved between two storehouses of one branch. */
interface StorehouseTransfer extends OrderHead {
  outStorehouseNum: number;
  outStorehouseName: string;
  inStorehouseNum: number;
  inStorehouseName: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  orderDate: string;
  outMemo: string;
  inMemo: string;
  allocationOrderDispatchFlag?: boolean;
  details: StorehouseTransferLine[];
}

const order: StorehouseTransfer = {
  ...newOrder,
  orderState: 0,
  orderStateName: '',
  outStorehouseNum: 0,
  outStorehouseName: '',
  inStorehouseNum: 0,
  inStorehouseName: '',
  orderDate: '',
  outMemo: '',
  inMemo: '',
  details: [],
};
const initialState = { order };
type State = typeof initialState;

const rules = draftLines<State, StorehouseTransferLine>({
  lines: (state) => state.order.details,
  same: (line, other) => lineKey(line) === lineKey(other),
  merge: true,
  isEmpty: ({ itemUseQty, itemQty }) => itemUseQty === 0 || itemQty === 0,
});

export const inventoryTransferSlice = defineSlice({
  key: 'inventoryTransfer',
  initialState,
  reducers: { setState: merge<State>, setItem: rules.setItem, clear: () => initialState },
  stored: true,
  stamped: true,
});
