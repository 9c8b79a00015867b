import { defineSlice, merge } from '#/services/session/slice';

/** A user's own arrangement of business figures. */
export interface Dashboard {
  /** 0 before it is saved. */
  dashboardId: number;
  dashboardName: string;
  dashboardIcon?: string;
  dashboardColor?: string;
  systemBookCode?: number;
  /** The user who made it. */
  appUserNum?: number;
  dashboardCreator?: string;
  dashboardCreateTime?: string;
  /** Whether the signed-in user has subscribed to the dashboard, and how many users have. */
  subscribe?: boolean;
  subscribeCount?: number;
  /** The roles that may subscribe to the dashboard. Without any, all users may. */
  systemRoles?: { systemRoleNum: number; systemRoleName: string }[];
}

/** The reminders a user has switched on. */
export interface Notification {
  receiptOrderAudited: boolean;
  onlineOrderFetchNotice: boolean;
  onlineOrderTransferNotice: boolean;
  onlineTransferErrorNotice: boolean;
  onlineReturnOrderNotice: boolean;
  supplierPurchaseOrderNotice: boolean;
  onlineRequestBatchNotice: boolean;
  onlinePriceAdjustmentNotice: boolean;
}

/** A web app of the company's own, shown among the tiles. */
export interface CustomApp {
  name: string;
  url: string;
  category: string;
  icon: string;
  appType?: string;
  authority?: string;
}

export interface BranchRecord {
  /** 99 is the head office. */
  branchNum: number;
  branchName: string;
  branchCode: string;
  branchType: string;
  /** 1 is closed. */
  branchStatus: number;
  branchRdc: boolean;
  /** The branch's id in the user centre. */
  branchUserCenterId?: number;
  centerBranchNum: number;
  centerBranchName: string;
  branchRegionNum: number;
  branchRegionName?: string;
  states?: string | readonly string[];
}

/** Loaded at each sign-in, for the home page and the frame around all screens. */
interface BasicData {
  dashboards: Dashboard[];
  notification: Partial<Notification>;
  customApps: CustomApp[];
  allActiveBranchs: BranchRecord[];
  enableWaterMark?: boolean;
}

const initialState: BasicData = {
  dashboards: [],
  notification: {
    receiptOrderAudited: false,
    onlineOrderFetchNotice: false,
    onlineOrderTransferNotice: false,
    onlineTransferErrorNotice: false,
    onlineReturnOrderNotice: false,
    supplierPurchaseOrderNotice: false,
    onlineRequestBatchNotice: true,
    onlinePriceAdjustmentNotice: false,
  },
  customApps: [],
  allActiveBranchs: [],
};

export const basicDataSlice = defineSlice({
  key: 'basicData',
  name: 'basic-data',
  initialState,
  reducers: { setBasicData: merge<BasicData>, clear: () => initialState },
});

export const { setBasicData } = basicDataSlice.actions;
