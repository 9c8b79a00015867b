import type { Dashboard } from '#/services/session/basicData';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';

/** A head office, a distribution centre and three shops, one of them a franchise. */
export const branches = [
  {
    branchNum: 99,
    branchName: '总部',
    branchCode: '099',
    branchType: '总部',
    branchRdc: false,
    branchStatus: 0,
    centerBranchNum: 99,
    centerBranchName: '总部',
    branchRegionNum: 1,
    branchRegionName: '全部区域',
    states: ['正常'],
    branchUserCenterId: 900,
  },
  {
    branchNum: 2,
    branchName: '城南配送中心',
    branchCode: '002',
    branchType: '直营',
    branchRdc: true,
    branchStatus: 0,
    centerBranchNum: 99,
    centerBranchName: '总部',
    branchRegionNum: 1,
    branchRegionName: '全部区域',
    states: ['正常'],
    branchUserCenterId: 902,
  },
  {
    branchNum: 11,
    branchName: '人民路店',
    branchCode: '011',
    branchType: '直营',
    branchRdc: false,
    branchStatus: 0,
    centerBranchNum: 2,
    centerBranchName: '城南配送中心',
    branchRegionNum: 2,
    branchRegionName: '市区',
    states: ['正常'],
    branchUserCenterId: 911,
  },
  {
    branchNum: 12,
    branchName: '湖滨店',
    branchCode: '012',
    branchType: '直营',
    branchRdc: false,
    branchStatus: 0,
    centerBranchNum: 2,
    centerBranchName: '城南配送中心',
    branchRegionNum: 2,
    branchRegionName: '市区',
    states: ['正常'],
    branchUserCenterId: 912,
  },
  {
    branchNum: 21,
    branchName: '大学城店',
    branchCode: '021',
    branchType: '加盟',
    branchRdc: false,
    branchStatus: 0,
    centerBranchNum: 2,
    centerBranchName: '城南配送中心',
    branchRegionNum: 3,
    branchRegionName: '郊区',
    states: ['正常'],
    branchUserCenterId: 921,
  },
];

export const branchRegions = [
  { branchRegionNum: 1, branchRegionName: '全部区域' },
  { branchRegionNum: 2, branchRegionName: '市区', parentRegionNum: 1 },
  { branchRegionNum: 3, branchRegionName: '郊区', parentRegionNum: 1 },
];

const KINDS = ['主仓库', '冷库', '退货仓'];
export const storehouses = branches.flatMap(({ branchNum, branchName }) =>
  KINDS.map((kind, i) => ({
    storehouseNum: branchNum * 10 + i + 1,
    storehouseName: `${branchName}${kind}`,
    storehouseCode: `${branchNum}-${i + 1}`,
    storehouseActived: i < 2 || branchNum === 2,
    storehouseEnableStorage: i === 0,
    enableGarage: false,
    branchNum,
  })),
);

/** Name, initials, type, and the categories of the goods that a supplier sells. */
const SUPPLIERS: [name: string, pin: string, kind: string, sold: string[]][] = [
  ['山东果品合作社', 'sdgphzs', '生鲜', ['01']],
  ['海丰水产', 'hfsc', '生鲜', ['04']],
  ['绿源蔬菜基地', 'lyscjd', '生鲜', ['02', '0104']],
  ['金穗粮油', 'jsly', '粮油', ['06', '10']],
  ['晨光乳业', 'cgry', '乳品', ['05']],
  ['福满食品', 'fmsp', '食品', ['07', '08', '11', '12', '13', '0602']],
  ['洁诺日化', 'jnrh', '日化', ['09']],
  ['东岭禽蛋', 'dlqd', '生鲜', ['03']],
];
const FIRST_SUPPLIER = 101;

const covers = (sold: string[], categoryCode: string): boolean => sold.some((code) => categoryCode.startsWith(code));

/** Returns the usual supplier of goods of a category. */
export const usualSupplier = (categoryCode: string): number =>
  FIRST_SUPPLIER + SUPPLIERS.findIndex(([, , , sold]) => covers(sold, categoryCode));

/** Returns whether a supplier sells goods of a category. Suppliers that users add sell all of them. */
export function isSoldBy(supplierNum: unknown, categoryCode: string): boolean {
  const [, , , sold] = SUPPLIERS[Number(supplierNum) - FIRST_SUPPLIER] ?? [];
  return !sold || covers(sold, categoryCode);
}

export const suppliersBefore = SUPPLIERS.map(([supplierName, supplierPin, supplierKind], i) => ({
  supplierNum: FIRST_SUPPLIER + i,
  supplierName,
  supplierCode: `S${FIRST_SUPPLIER + i}`,
  supplierLinkman: ['王强', '李芳', '赵敏', '陈刚'][i % 4],
  supplierLinktel: `1370000${1001 + i}`,
  supplierPin,
  supplierKind,
  supplierSettleDays: '1,15',
  supplierSettlePeriod: 30,
  supplierSettlementType: '临时指定',
  supplierSettlementModel: '所属门店结算',
  supplierShared: i % 2 === 0,
  areaBranch: false,
  // Every fourth supplier belongs to a shop.
  branchNum: i % 4 === 2 ? 11 : 99,
  supplierMethod: i % 4 === 3 ? '代销' : '购销',
  ...(i % 3 === 0 && { supplierMinOrderMoney: 500, supplierMinMoneyType: 1 }),
}));

export const supplierTypes = ['生鲜', '粮油', '乳品', '食品', '日化'].map((supplierCategoryName, i) => ({
  supplierCategoryCode: `0${i + 1}`,
  supplierCategoryName,
  supplierCategoryEnabled: true,
}));

export const clients = [
  {
    clientFid: 'C001',
    clientName: '李记餐饮',
    clientPhone: '13900000000',
    clientType: '餐饮',
    clientShipAddr: '人民路18号',
    branchNum: 2,
    clientEmployeeName: '赵燕',
    regionNum: 2,
  },
  {
    clientFid: 'C002',
    clientName: '李记餐饮湖滨分店',
    clientPhone: '13900000002',
    clientType: '餐饮',
    clientShipAddr: '湖滨路6号',
    branchNum: 2,
    clientEmployeeName: '赵燕',
    regionNum: 2,
    clientParentFid: 'C001',
    userCenterPartnerId: 5002,
  },
  {
    clientFid: 'C003',
    clientName: '向阳小学食堂',
    clientPhone: '13900000003',
    clientType: '食堂',
    clientShipAddr: '向阳街1号',
    branchNum: 2,
    clientEmployeeName: '钱磊',
    regionNum: 3,
  },
  {
    clientFid: 'C004',
    clientName: '小张水果摊',
    clientPhone: '13900000004',
    clientType: '零售',
    clientShipAddr: '东门市场12号',
    branchNum: 2,
    clientEmployeeName: '孙丽',
    regionNum: 3,
  },
];

/** The employee who sells to each client. */
export const SALESPEOPLE: Record<string, string> = Object.fromEntries(
  clients.map(({ clientFid, clientEmployeeName }) => [clientFid, clientEmployeeName]),
);

export const drivers = ['赵师傅', '钱师傅', '孙师傅'].map((personnelName, i) => ({
  userNum: 301 + i,
  personnelName,
  personnelPhone: `1360000${3001 + i}`,
  dcBranchNum: 2,
}));

interface StoredDashboard extends Dashboard {
  appUserNum: number;
  /** Other users of the dashboard. */
  readers: number[];
  details: DashboardDetail[];
}
const cards = (keys: number[]): DashboardDetail[] =>
  keys.map((dataBlockKey, i) => ({
    dashboardDetailNum: i + 1,
    dashboardId: 1,
    dataBlockKey,
    rowNum: Math.floor(i / 2),
    columnNum: i % 2,
  }));
export const dashboardsBefore: StoredDashboard[] = [
  {
    dashboardId: 1,
    dashboardName: '经营日报',
    dashboardIcon: 'pie',
    dashboardColor: '#4C9673',
    appUserNum: 7001,
    dashboardCreator: '陈晨',
    systemRoles: [],
    readers: [],
    details: cards([5, 2, 3]),
  },
];
