import { defineSlice, merge } from '#/services/session/slice';

export interface Dashboard {
  dashboardId: number;
  dashboardName: string;
  dashboardIcon?: string;
  dashboardColor?: string;
  appUserNum?: number;
  subscribe?: boolean;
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
  centerBranchNum: number;
  branchRegionNum: number;
}

/** Loaded once a sign-in, for the home page and the frame around all screens. */
export interface BasicData {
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
