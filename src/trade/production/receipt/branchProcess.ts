import { by, draftLines } from '#/documents/draftLines';
import type { Attempt } from '#/services/documents/orderFields';
import type { OrderLine } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

export type BranchProcessLine = OrderLine & { itemProductDate?: string; itemMoney?: number };

/** Goods produced by a branch, to be received in one of its storehouses. */
export interface BranchProcessOrder {
  branchNum: number;
  branchName: string;
  storehouseNum: number;
  storehouseName: string;
  fromWms: boolean;
  /** The user who has created the header of a new order. */
  operator?: string;
  creator: string;
  createTime: string;
  auditor: string;
  auditTime: string;
  orderFid: string;
  memo: string;
  /** "YYYY-MM-DD". The time of the save is added when the order is sent. */
  orderDate: string;
  /** 1 while the order is pending. */
  state: { stateCode: number; stateName: string };
  details: BranchProcessLine[];
  attempt?: Attempt;
}

export const emptyProcess: BranchProcessOrder = {
  branchNum: 0,
  branchName: '',
  storehouseNum: 0,
  storehouseName: '',
  fromWms: false,
  creator: '',
  createTime: '',
  auditor: '',
  auditTime: '',
  orderFid: '',
  memo: '',
  orderDate: '',
  state: { stateCode: 1, stateName: '制单' },
  details: [],
};

const initialState = { order: emptyProcess };
export type BranchProcessState = typeof initialState;
type State = BranchProcessState;

/** A new line has no number yet. A saved order may have several lines of the same goods, such as for two lots. */
const sameLine = by<Pick<BranchProcessLine, 'itemNum' | 'orderDetailNum'>>('itemNum', 'orderDetailNum');
const rules = draftLines<State, BranchProcessLine>({
  lines: ({ order }) => order.details,
  same: sameLine,
  merge: true,
});

export const branchProcessSlice = defineSlice({
  key: 'branchProcess',
  initialState,
  reducers: {
    setOrder: merge<State>,
    setItem: rules.setItem,
    removeItem: rules.removeBy(sameLine),
    clearItems: rules.clearItems,
    clear: () => initialState,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '门店加工单' }),
    facts: [[$t({ defaultMessage: '门店：' }), order.branchName]],
    lines: order.details.length,
    memo: order.memo,
  }),
});
