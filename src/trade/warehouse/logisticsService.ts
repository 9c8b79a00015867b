import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import { type Warehouse, warehouseOf } from '#/trade/warehouse/warehouse';

const wms = backOffice('/vireon-wms/v1/wms', 'data');
const groups = backOffice('/vireon-center/center/base/quorix.vio.branchgroup.', 'data');

/** Returns the distribution centre that supplies a branch. */
export const readtransferbranch = groups.get<{ branch_num: number } | undefined, { branch_num: number }>(
  'readtransferbranch',
);

/** The record of a store at its distribution centre. */
export interface WarehouseClient {
  wmsClientNum?: number;
  wmsClientName?: string;
  lat?: number | string;
  lng?: number | string;
}
/** Returns undefined when the centre has no client for the branch. */
export const clientReadByOutNum = wms.get<WarehouseClient | undefined, Warehouse & { outClientNum: number }>(
  '/client/readByOutNum',
);

interface LogisticsStep {
  desc: string;
  time?: string;
}
/** Returns the delivery steps of an outbound order. */
export const logisticsBulletinBoard = wms.postList<LogisticsStep, Warehouse & { outOrderFid: string }>(
  '/std/carTask/logisticsBulletinBoard',
);

/** Returns the number of the distribution centre that supplies a branch. */
export async function resolveCentre(branchNum: number): Promise<number> {
  const centre = await readtransferbranch({ branch_num: branchNum });
  if (!centre?.branch_num) throw new Error($t({ defaultMessage: '门店未设置配送中心' }));
  return centre.branch_num;
}

/** A store's record at a distribution centre, with the number of the centre. */
export interface CentreClient extends WarehouseClient {
  branchNum: number;
}

/** Returns the record of a store at the given centre, by default at the one that supplies the store. */
export async function findCentreClient(storeNum: number, centreNum?: number): Promise<CentreClient> {
  const branchNum = centreNum ?? (await resolveCentre(storeNum));
  const client = await clientReadByOutNum({ ...warehouseOf(branchNum), outClientNum: storeNum });
  if (!client) throw new Error($t({ defaultMessage: 'WMS配送客户未添加配送中心门店' }));
  return { ...client, branchNum };
}
