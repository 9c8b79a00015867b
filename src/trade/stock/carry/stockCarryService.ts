import { isGone, once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';

const carry = backOffice('/vireon-center/v2/inventory/stockCarry', 'content');
const config = backOffice('/vireon-center/v2/inventory/appConfig', 'content');

/** A carry-forward of the cost of a branch's stock to a day. */
export interface StockCarryOrder {
  stockCarryId: number;
  branchNum: number;
  branchName: string;
  /** The last day of the period, "YYYY-MM-DD HH:mm:ss". */
  stockCarryDate: string;
  /** The last day of the period before. */
  stockCarryLastCarryDate?: string;
  /** 1 not carried, 2 carried, 3 being carried; any other value means failed. */
  stockCarryStatus: number;
  stockCarryCreator: string;
  stockCarryErrorLog?: string;
}

interface StockCarryQuery extends Paging {
  /** Joined by ",". */
  branchNums: string;
  dateFrom: string;
  dateTo: string;
  orderState?: number;
}

export type StockCarryForm = Pick<StockCarryOrder, 'branchNum' | 'stockCarryDate' | 'stockCarryCreator'> &
  Partial<StockCarryOrder>;
type Numbered = Pick<StockCarryOrder, 'stockCarryId'>;

/** A shift of a till that the branch hasn't uploaded yet. */
export interface ShiftTable {
  shiftTableNum: string | number;
  shiftTableBizday: string;
}

export const getInventoryBusiness = carry.postList<StockCarryOrder, StockCarryQuery>('/find');
/** Returns the last day that a branch was carried forward to, or undefined if it never was. */
export const getStockCarryLastdate = carry.get<string | undefined, { branchNum: number }>('/findLastDate');
export const updateInventoryBusiness = carry.post<StockCarryOrder, StockCarryForm>('/saveOrUpdate', {
  right: '成本结转编辑',
});
export const getStockCarryCheck = carry.getList<ShiftTable, { branchNum: number; stockCarryDate: string }>('/check', {
  headers: { 'Content-Type': 'application/json' },
});

/** Returns the carry-forwards of a branch to one day. */
export const findCarriesOfDay = ({
  branchNum,
  stockCarryDate,
}: Pick<StockCarryOrder, 'branchNum' | 'stockCarryDate'>) =>
  getInventoryBusiness({
    branchNums: String(branchNum),
    dateFrom: `${stockCarryDate.slice(0, 10)} 00:00:00`,
    dateTo: `${stockCarryDate.slice(0, 10)} 23:59:59`,
    ...paging(1, 100),
  });
/** Returns the current state of a carry-forward, or undefined if it was deleted. */
const readAgain = async (order: StockCarryOrder) =>
  (await findCarriesOfDay(order)).find(({ stockCarryId }) => stockCarryId === order.stockCarryId);
const write = ({ stockCarryId }: StockCarryOrder): Numbered => ({ stockCarryId });
export const postInventoryBusinessCarry = once(carry.post<void, StockCarryOrder>('/carry', { write }), async (order) =>
  [2, 3].includes((await readAgain(order))?.stockCarryStatus ?? 0),
);
export const cancelInventoryBusiness = once(
  carry.post<void, StockCarryOrder>('/cancelCarry', { write, right: '成本结转反审核' }),
  async (order) => (await readAgain(order))?.stockCarryStatus === 1,
);
export const deleteInventoryBusiness = once(carry.post<void, StockCarryOrder>('/delete', { write }), isGone(readAgain));

/** The kinds of goods that the next count leaves out. */
export interface CheckOrderItemConfig {
  filterStockCease: boolean;
  filterSaleCease: boolean;
  filterSleep: boolean;
  filterEliminate: boolean;
}
/** Returns an empty record when no choice is stored. */
export const readCheckOrderItemConfig = config.get<Partial<CheckOrderItemConfig> | undefined>(
  '/readCheckOrderItemConfig',
);
export const saveCheckOrderItemConfig = config.post<void, CheckOrderItemConfig>('/saveCheckOrderItemConfig');
