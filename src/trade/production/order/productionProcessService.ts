import { backOffice } from '#/services/http/calls';
import { paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import type { BillMaterial, MaterialGoods, MaterialLot } from '#/trade/production/order/materials';
import type { ProcessingGoods, ProcessingOrder } from '#/trade/production/order/processingOrder';
import { resolveCentre } from '#/trade/warehouse/logisticsService';

const processing = backOffice('/vireon-center/center/processing/quorix.vio.', 'data');
const base = backOffice('/vireon-center/center/base/quorix.vio.', 'data');

/** Returns the centre that supplies the user's branch, which stores the goods to produce and their materials. */
async function atCentre() {
  const { bookCode, branchNum } = getSession().user;
  return { system_book_code: bookCode, dc_branch_num: await resolveCentre(branchNum) };
}
type Centre = Awaited<ReturnType<typeof atCentre>>;
const ownBranch = () => ({ branch_nums: [getSession().user.branchNum] });
interface OwnBranch {
  branch_nums: number[];
}
interface Slice {
  limit: number;
  offset: number;
}
const all = (limit: number): Slice => ({ limit, offset: 0 });

const findGoods = processing.postList<ProcessingGoods, Centre & OwnBranch & Slice & { page: true }>(
  'positemmaterial.listitem',
);
/** Returns all goods that the branch can produce. */
export const getProcessingItems = async () =>
  findGoods({ ...(await atCentre()), ...ownBranch(), ...all(10_000), page: true });

interface MaterialQuery extends Centre, Slice {
  filterInElementKit: false;
  /** The type of raw materials. */
  itemType: 11;
  keyword: '';
  paging: true;
  sort_field: 'itemNum';
  sort_type: 'asc';
}
const findMaterials = processing.postList<MaterialGoods, MaterialQuery>('processingbaseinfo.listpositem');
/** Returns all raw materials of the centre. */
export const getMaterialVioItems = async () =>
  findMaterials({
    ...(await atCentre()),
    ...all(10_000_000),
    filterInElementKit: false,
    itemType: 11,
    keyword: '',
    paging: true,
    sort_field: 'itemNum',
    sort_type: 'asc',
  });

const findBill = processing.postList<
  BillMaterial,
  Centre & OwnBranch & { item_work_nums: number[]; storehouse_num: number }
>('positemmaterial.findbywork');
/** Returns the materials of goods, with their stock in a storehouse. */
export const getMaterialItems = async (itemNum: number, storehouse_num: number) =>
  findBill({ ...(await atCentre()), ...ownBranch(), item_work_nums: [itemNum], storehouse_num });

interface LotQuery extends Centre {
  item_nums: number[];
  storehouse_nums: number[];
  paging: false;
  sortBy: 'asc';
  sortField: 'inventory_ln_detail_producing_date';
}
const findLots = processing.postList<MaterialLot, LotQuery>('processingorder.listinventoryln');
/** Returns the lots of a material in a storehouse, oldest first. */
export const processingorderListinventoryln = async (itemNum: number, storehouse_num: number) =>
  findLots({
    ...(await atCentre()),
    item_nums: [itemNum],
    storehouse_nums: [storehouse_num],
    paging: false,
    sortBy: 'asc',
    sortField: 'inventory_ln_detail_producing_date',
  });

/** Returns whether each lot has its own rate. */
export const positemparamRead = base.get<{ enable_inventory_ln_detail_rate?: boolean } | undefined>(
  'positemparam.read',
);

export interface ListedProcessing {
  processing_order_fid: string;
  processing_order_item_name: string;
  processing_order_qty: number;
  item_inventory_unit: string;
  processing_order_creator: string;
  processing_order_create_time: string;
}
interface OrderQuery extends OwnBranch, Slice {
  system_book_code: string;
  date_type: '审核时间';
  date_start: string;
  date_end: string;
  state: { state_code: 2; state_name: '审核' };
  page: true;
  fid_keyword: string;
}
const findOrders = processing.postList<ListedProcessing, OrderQuery>('processingorder.orderlist');
/** Returns the audited runs of the user's branch. */
export const getProcessingOrders = (
  page: number,
  limit: number,
  { keywords, days: [start, end] }: { keywords: string; days: readonly [string, string] },
) =>
  findOrders({
    system_book_code: getSession().user.bookCode,
    ...ownBranch(),
    date_type: '审核时间',
    date_start: `${start} 00:00:00`,
    date_end: `${end} 23:59:59`,
    state: { state_code: 2, state_name: '审核' },
    ...paging(page, limit),
    page: true,
    fid_keyword: keywords,
  });

/** Saves and audits all runs of a batch together. */
export const saveandaudit = processing.post<void, ProcessingOrder[]>('processingorder.batchsaveandaudit');
