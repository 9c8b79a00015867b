import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { type GoodsCriteria, getGoods } from '#/services/goods/goodsService';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { toSave } from '#/services/rights/may';
import {
  type BillGoods,
  flat,
  grouped,
  type MaterialBillLine,
  type MaterialBillOrder,
} from '#/trade/production/materialBill/materialBill';

const bills = backOffice('/vireon-center/v2/basic/posItemMaterialOrder', 'content');

interface BillQuery extends Paging {
  dateFrom: string;
  dateTo: string;
  /** The state, or an empty text for all. */
  orderState: number | '';
  orderFid: string;
  /** The branches that a bill applies to, and the branches that have created bills. */
  applyBranchNums: string;
  branchNums: string;
}
export type ListedBill = Pick<
  MaterialBillOrder,
  'orderFid' | 'orderState' | 'branchName' | 'orderCreator' | 'orderCreateTime'
>;
export const getMaterialOrders = bills.postList<ListedBill, BillQuery>('/find');

/** Returns recent bills for the same branches, to find one after a lost reply. */
export const findBillsLike = ({ branchNum, branchs }: MaterialBillOrder, at?: number): Promise<ListedBill[]> =>
  getMaterialOrders({
    ...timesAround(at),
    ...paging(1, MOST_A_DAY),
    orderState: '',
    orderFid: '',
    applyBranchNums: branchs.map((branch) => branch.branchNum).join(','),
    branchNums: String(branchNum),
  });

type StoredBill = Omit<MaterialBillOrder, 'details' | 'attempt'> & { details: MaterialBillLine[] };
export const getMaterialDetail = bills.get<MaterialBillOrder, string>((orderFid) => `/read/${orderFid}`, {
  defaults: { branchs: [] },
  read: (bill: StoredBill) => ({ ...bill, details: grouped(bill.details ?? []) }),
});

/** Returns the current materials of goods at a branch. */
export const getMaterialItemDetail = bills.postList<MaterialBillLine, { itemWorkNums: number; branchNums: number }>(
  '/findItemDetail',
);

const save = bills.post<unknown, StoredBill & { auditFlag: boolean }>('/saveOrUpdate', {
  right: toSave('物料调整单制单', '物料调整单审核'),
});
export const saveMaterialOrder = ({ attempt: _, ...bill }: MaterialBillOrder, auditFlag: boolean) =>
  save({ ...bill, details: flat(bill.details), auditFlag });

const FIELDS = 'itemManufactureFlag,itemMinQuantity';
const MADE = { itemManufactureFlag: true };

/** Returns manufactured goods. With `itemManufactureFlag: undefined` it returns all goods. */
export const getMaterialBillGoods = (query: GoodsCriteria): Promise<BillGoods[]> =>
  getGoods({ ...MADE, ...query }, FIELDS.split(','));
export const { searchItems: searchMaterialBillGoods } = goodsLookups<BillGoods>({
  defaults: { ...MADE, queryItemImage: true },
  extra: `${FIELDS},posImageDTOS`,
});
