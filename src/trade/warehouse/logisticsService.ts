import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import { type Warehouse, warehouseOf } from '#/trade/warehouse/warehouse';

const wms = backOffice('/vireon-wms/v1/wms', 'data');
const groups = backOffice('/vireon-center/center/base/quorix.vio.branchgroup.', 'data');

/** The distribution centre that supplies a branch. */
export const readtransferbranch = groups.get<{ branch_num: number } | undefined, { branch_num: number }>(
  'readtransferbranch',
);

/** A store as its distribution centre knows it. */
export interface WarehouseClient {
  wmsClientNum?: number;
  wmsClientName?: string;
  lat?: number | string;
  lng?: number | string;
}
/** Nothing when the centre keeps no client for the branch. */
export const clientReadByOutNum = wms.get<WarehouseClient | undefined, Warehouse & { outClientNum: number }>(
  '/client/readByOutNum',
);

interface LogisticsStep {
  desc: string;
  time?: string;
}
/** How far the delivery of an outbound order is. */
export const logisticsBulletinBoard = wms.postList<LogisticsStep, Warehouse & { outOrderFid: string }>(
  '/std/carTask/logisticsBulletinBoard',
);

/** The number of the distribution centre that supplies a branch. */
export async function resolveCentre(branchNum: number): Promise<number> {
  const centre = await readtransferbranch({ branch_num: branchNum });
  if (!centre?.branch_num) throw new Error($t({ defaultMessage: '门店未设置配送中心' }));
  return centre.branch_num;
}

/** A store's record at a distribution centre, with the number of the centre. */
export interface CentreClient extends WarehouseClient {
  branchNum: number;
}

/** The store as its distribution centre knows it: the centre that supplies it, unless another one is named. */
export async function findCentreClient(storeNum: number, centreNum?: number): Promise<CentreClient> {
  const branchNum = centreNum ?? (await resolveCentre(storeNum));
  const client = await clientReadByOutNum({ ...warehouseOf(branchNum), outClientNum: storeNum });
  if (!client) throw new Error($t({ defaultMessage: 'WMS配送客户未添加配送中心门店' }));
  return { ...client, branchNum };
}
