import { defineSlice, merge, replaceState } from '#/services/session/slice';

/** The data of a branch within the signed-in user. The device also stores them for the chosen branch. */
export interface BranchFields {
  branchNum: number;
  branchName: string;
  branchCode: string;
  /** Such as "加盟" (franchise). */
  branchType: string;
  /** The branch is a distribution centre. */
  branchRdc: boolean;
  branchStatus: number;
  centerBranchNum: number;
  centerBranchName: string;
  branchModule?: string;
  branchUserCenterId?: number;
  branchRegionNum?: number;
  branchRegionName?: string;
  /** How far the business has come, such as "正常" or "试营业". */
  states?: string | readonly string[];
  /** False before the branch has opened. */
  branchActived?: boolean;
  centerOutOrderGenerateBranchInOrder?: boolean;
  /** The costs of a requisition of the branch: the freight, and the fee for the document. */
  fixedFee?: number;
  feeType?: string;
  billingFee?: number;
}

interface Region {
  regionNum: number;
}

/** The outlet of a wholesale client that its user works for. */
interface ClientFields {
  clientFid: string;
  clientName: string;
  clientPhone: string;
  clientType: string;
  clientShipAddr: string;
  clientParentFid?: string;
  /** The client only sees whether there is stock, not how much. */
  clientOrderCenterInvenoryShowQty?: boolean;
}

/** A wholesale client as its supplier keeps it. */
export interface ClientRecord extends ClientFields {
  branchNum: number;
  userCenterPartnerId?: number;
  systemBookCode?: string;
}

/** The user's record in the account set's back office. */
export interface User extends BranchFields, ClientFields {
  appUserStockRole: string;
  /** The names of the user's goods departments, joined by ","; empty or absent for all. */
  appUserDepartment?: string;
  bookCode: string;
  bookName: string;
  branchModule: string;
  /** The back office's product line. */
  branchProduct: string;
  /** The tills report totals instead of single sales. */
  enablePosOrderSummary?: boolean;
  /** The names of the rights as delivered, and those in effect at the chosen branch. */
  oriPrivileges: string[];
  privileges: string[];
  userName: string;
  userCode: string;
  userEmail: string;
  userId: string | number;
  userPhone: string;
  /** "WHOLESALEUSER" for a wholesale client. */
  userType: string;
  regions: Region[];
  wholesaleBookDefaultState: string;
  /** Parameters of the branch, as text. */
  branchParamMap: Record<string, string>;
  enableBranchGrouping: boolean;
  /** Branches open to the user. */
  branchs: BranchFields[];
  systemRoleNum: number;
  limitTimeCount: number;
  limitTimeType: string;
  userMaxDiscount: number;
  userMaxDiscountRate: number;
  /** The lowest share of the price in a promotion that the user may audit, such as 0.8; 0 is no limit. */
  userMaxPolicyDiscount?: number;
  /** The account set keeps its members in the member service, and their cards hold money. */
  crmUse?: boolean;
  employeeName: string;
  appId: string;
  wholesaleBookBalanceEnoughEnable: boolean;
  market: boolean;
  /** The numbers of the user's roles in the user centre. */
  roleIds?: (number | string)[];
  systemRoles: { systemRoleNum: number; systemRoleName?: string }[];
  bookScopeId: string;
  branchRegionNum?: number;
  /** The earliest date a query may start, "YYYY-MM-DD HH:mm:ss". */
  dateFrom?: string;
  supplierNum?: number;
  storedClientFid?: string;
  mainClientFid?: string;
  whsClientList?: { clientFid: string }[];
  wholesaleParam?: { isWholeSaller?: boolean };
}

const initialState: User = {
  appUserStockRole: '',
  appUserDepartment: '',
  bookCode: '',
  bookName: '',
  branchNum: 0,
  branchType: '',
  branchName: '',
  branchCode: '',
  branchRdc: false,
  centerBranchNum: 0,
  centerBranchName: '',
  oriPrivileges: [],
  privileges: [],
  userName: '',
  userCode: '',
  userEmail: '',
  userId: '',
  userPhone: '',
  regions: [],
  userType: '',
  clientFid: '',
  clientName: '',
  clientPhone: '',
  clientType: '',
  clientShipAddr: '',
  wholesaleBookDefaultState: '',
  branchParamMap: { ENABLE_TRANSFER_EXCESS_PRESENT: 'false' },
  enableBranchGrouping: false,
  branchs: [],
  systemRoleNum: 0,
  limitTimeCount: 0,
  limitTimeType: '无限制',
  branchModule: '',
  branchProduct: '',
  branchStatus: 0,
  userMaxDiscount: 0,
  userMaxDiscountRate: 0,
  employeeName: '',
  appId: '',
  wholesaleBookBalanceEnoughEnable: false,
  market: false,
  systemRoles: [],
  bookScopeId: '',
};

export const userSlice = defineSlice({
  key: 'user',
  initialState,
  reducers: { setUser: replaceState<User>, updateUser: merge<User> },
});

export const { setUser, updateUser } = userSlice.actions;
