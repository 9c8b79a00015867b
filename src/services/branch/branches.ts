import { backOffice } from '#/services/http/calls';
import type { BranchRecord } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';

const basic = backOffice('/vireon-center/v2/basic', 'content');

export interface StorehouseRecord {
  storehouseNum: number;
  storehouseName: string;
  storehouseCode?: string;
  storehouseActived: boolean;
  storehouseEnableStorage?: boolean;
  enableGarage?: boolean;
}

interface StorehouseQuery {
  /** Only returns storehouses that the user may use. */
  orderUserCheck?: boolean;
}
const findStorehouses = basic.getList<StorehouseRecord, { branchNum: number; query: StorehouseQuery }>(
  ({ branchNum }) => `/storehouse/find/branchNum/${branchNum}`,
  { write: ({ query }) => query, headers: ({ branchNum }) => ({ 'x-branch-nums': String(branchNum) }) },
);

/** Reads all storehouses of a branch. Unused ones may still hold goods. */
export const everyStorehouse = (branchNum: number): Promise<StorehouseRecord[]> =>
  findStorehouses({ branchNum, query: {} });

/** The storehouses in use at a branch. */
export const readStorehouses = async (branchNum: number, query: StorehouseQuery = {}): Promise<StorehouseRecord[]> =>
  (await findStorehouses({ branchNum, query })).filter(({ storehouseActived }) => storehouseActived);

/** The storehouses in use at a branch; none when they can't be read. */
export async function getStorehouses(
  branchNum = getSession().user.branchNum,
  query?: StorehouseQuery,
): Promise<StorehouseRecord[]> {
  try {
    return await readStorehouses(branchNum, query);
  } catch (error) {
    console.warn(error);
    return [];
  }
}

/** All branches, or those whose numbers are given, joined by ",". */
export const getAllBranches = basic.getList<BranchRecord, { branchNums?: string; labelId?: number } | undefined>(
  '/branch/findAll',
);

interface ServedBranches {
  branchNum: number;
  filterClosed?: boolean;
  branchNums?: string;
  queryWord?: string;
}
const findServed = basic.getList<BranchRecord, ServedBranches>('/branch/findByCenter');
/** The branches that a branch serves. */
export const getBranches = (branchNum: number, query: Omit<ServedBranches, 'branchNum'> = {}) =>
  findServed({ branchNum, ...query });

export const getBranchByNum = basic.get<BranchRecord | undefined, number>((branchNum) => `/branch/read/${branchNum}`);
export const getAllActiveBranch = basic.getList<BranchRecord>('/branch/findAllActive');

export interface BranchRegion {
  branchRegionNum: number;
  branchRegionName: string;
  parentRegionNum?: number;
}
export const getRegions = basic.getList<BranchRegion>('/branchRegion/find');
export const getBranchLabels = basic.getList<{ labelId: number; labelName: string }>('/branchLabel/find');
