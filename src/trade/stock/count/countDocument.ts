import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { by, draftLines } from '#/documents/draftLines';
import { may, useMay } from '#/services/rights/may';
import { dispatch, followState, stateOf } from '#/services/session/session';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import {
  type CountState,
  emptyCount,
  type StockTakingLine,
  type StockTakingOrder,
  stockTakingSlice,
} from '#/trade/stock/count/stockTaking';

const rules = draftLines<CountState, StockTakingLine>({
  lines: ({ order }) => order.details,
  same: by('orderDetailNum'),
});

/** A saved order that is viewed or corrected, separate from the order being counted. */
export const savedCountSlice = defineSlice({
  key: 'savedCount',
  initialState: { order: emptyCount, photos: [] } as CountState,
  reducers: { setState: merge<CountState>, setItem: rules.setItem, removeItem: rules.removeBy(by('orderDetailNum')) },
  work: ({ order }) => ({ name: $t({ defaultMessage: '盘点单' }), lines: order.details.length }),
});

let last = savedCountSlice.initialState;

/** The order that is being counted. The application's store keeps it, beside the drafts of other orders. */
export const counting: DocumentStore<CountState> = {
  slice: savedCountSlice,
  get() {
    const { order, photos } = stateOf(stockTakingSlice);
    if (order !== last.order || photos !== last.photos) last = { order, photos };
    return last;
  },
  set: (state) => dispatch(stockTakingSlice.actions.setCount(state)),
  dispatch,
  subscribe: followState,
};

export const useCountedOrder = (): StockTakingOrder => useDocumentState(counting, ({ order }) => order);
export const saveCountedLine = (line: StockTakingLine): void => dispatch(stockTakingSlice.actions.setItem(line));
/** Replaces a line and keeps its place in the list, even if its lot has changed. */
export const replaceCountedLine = (from: StockTakingLine, to: StockTakingLine): void =>
  dispatch(stockTakingSlice.actions.replaceItem({ from, to }));
export const removeCountedLine = (line: StockTakingLine): void => dispatch(stockTakingSlice.actions.removeItem(line));
export const changeCountedOrder = (changes: Partial<StockTakingOrder>): void =>
  dispatch(stockTakingSlice.actions.setOrder(changes));

export const COUNT_PICTURES = 'check_order_image';

/** Counts of direct-sale goods never show prices. */
export const hidesPrices = ({ checkOrderScope }: Pick<StockTakingOrder, 'checkOrderScope'>): boolean =>
  checkOrderScope === '直销盘点';

/** The rights to see differences between count and stock. Both are needed. */
export const DIFFERENCES = [['差异处理显示盈亏数据', '盘点单查看库存']];
export const useSeesDifferences = (): boolean => useMay(DIFFERENCES);

/** An audit settles the differences of stock, so it needs a right of its own. */
export const mayAuditCount = (): boolean => may('库存差异处理');
/** Whether the user may edit a saved order. */
export const mayCount = ({ orderState }: { orderState?: number }): boolean => orderState === 1 && may('库存盘点');
