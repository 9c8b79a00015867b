import { pickFrom } from '#/components/picker/pickFrom';
import type { BranchOffer } from '#/services/branch/branchChoice';
import type { DateRange } from '#/services/dates/periods';
import type { GalleryImage } from '#/services/documents/images';
import type { FundSettlementUnit } from '#/services/fund/fundAccountService';
import type { FundSettlementType } from '#/services/fund/fundPaymentService';
import type { CategoryRecord } from '#/services/goods/categoryTree';
import type { GoodsInfoItem, RequestTemplate } from '#/services/goods/goodsInfo';
import type { Brand, ManagementTemplate } from '#/services/goods/goodsService';
import type { NewLot } from '#/services/goods/newLotNumber';
import type { GoodsRecord, StockLot } from '#/services/goods/records';
import type { Point } from '#/services/map/coordinates';
import type { MapPlace } from '#/services/map/mapService';
import type { RouteName } from '#/services/navigation/routes';
import type { AppUser, ClientQuery, Supplier, SupplierQuery, WholesaleClient } from '#/services/partners/partners';
import type { AgreementQuery, SupplierAgreement } from '#/services/partners/supplierAgreementService';
import type { Employee } from '#/services/partners/wholesaleClients';
import type { BranchRecord } from '#/services/session/basicData';
import type { UnionUser } from '#/services/session/unionUser';
import type { ClientRecord } from '#/services/session/user';
import type { Option } from '#/services/text/sharedEnums';

/**
 * Functions for picker screens that several areas share. Each returns the choice, or undefined when the user leaves
 * without one, and never rejects. A function named in the singular returns one record, one named in the plural a list,
 * which may be empty. `value` is the present choice, in the form in which it is returned; the other fields limit what
 * is offered.
 */

/** A record of which a caller may have only the key and the name. */
type Known<Item, Fields extends keyof Item> = Pick<Item, Fields> & Partial<Item>;

const pick = async <Picked>(...opening: Parameters<typeof pickFrom>): Promise<Picked | undefined> =>
  (await pickFrom<[Picked]>(...opening))?.[0];

interface Many<Item> {
  value?: readonly Item[];
  /** False for a list of at most one. */
  multiple?: boolean;
}

interface One<Item> {
  value?: Item;
}

/** Makes the function of a picker screen that returns a list. */
const many =
  <Item, Query extends object = object>(route: RouteName) =>
  (params?: Many<Item> & Query): Promise<Item[] | undefined> =>
    pick(route, params);

/** Makes the function of a picker screen that returns a list, limited to one record. */
const one =
  <Item, Query extends object = object>(route: RouteName) =>
  async ({ value, ...query }: One<Item> & Query = {} as Query): Promise<Item | undefined> => {
    const picked = await pick<Item[]>(route, { ...query, value: value ? [value] : [], multiple: false });
    return picked?.[0];
  };

// Branches

export type BranchName = Pick<BranchOffer, 'branchNum' | 'branchName'>;

interface BranchSearch<Branch> {
  /** Finds the branches to choose from; all those of the account set unless given. */
  fetch?: (keywords: string) => Promise<Branch[]>;
}

/** Searches all branches, or those that `fetch` finds; a tap chooses. */
export const pickBranch = <Branch extends BranchName = BranchRecord>(
  params?: BranchSearch<Branch>,
): Promise<Branch | undefined> => pick('common/select-branch', params, 'onBack');

interface BranchList {
  /** The branches to choose from; those of the user unless given. */
  data?: readonly BranchOffer[];
  /** Whether at least one has to be chosen; true unless given. */
  required?: boolean;
}

/** One or several of the user's branches, with a filter by region, label and state. */
export const pickBranches = many<BranchOffer, BranchList>('common/select-branches');
/** One of the user's branches, with the same filter. */
export const pickOwnBranch = one<BranchOffer, BranchList>('common/select-branches');
export const pickRegions = many<Option<number>>('common/select-branch-regions');

interface StorehouseSource {
  /** The storehouses to choose from; those of the branch unless given. */
  data?: readonly Option<number>[];
  /** The user's branch unless given. */
  branchNum?: number;
}

export const pickStorehouses = many<Option<number>, StorehouseSource>('common/select-storehouses');
export const pickStorehouse = one<Option<number>, StorehouseSource>('common/select-storehouses');

// Goods

type KnownGoods = Known<GoodsRecord, 'itemNum' | 'itemName'>;

interface GoodsChoice {
  /** Whether at least one has to be chosen. */
  required?: boolean;
}

/** Goods of the head office, found by words or by a scan. */
export const pickGoods = many<KnownGoods, GoodsChoice>('common/select-goods');

/** The present choice is a list of codes. */
export const pickCategories = (params?: Many<string>): Promise<CategoryRecord[] | undefined> =>
  pick('common/select-categories', params);

type KnownBrand = Known<Brand, 'posItemBrandCode' | 'posItemBrandName'>;
export const pickBrands = many<KnownBrand>('common/select-brands');

/** The filing of a product in the archive. `from` names the caller; "applyGoods" offers no new entries. */
interface Filing {
  value?: string;
  from?: 'applyGoods';
}

const filed = async (route: RouteName, params: object): Promise<Option | undefined> => {
  const picked = await pickFrom<[code: string, name: string]>(route, params);
  return picked && { value: picked[0], label: picked[1] };
};
/** Picks a category by its code. The user can also add one. */
export const pickGoodsCategory = ({ value, from }: Filing = {}): Promise<Option | undefined> =>
  filed('vio/goods-info/categories', { value, from: from ?? 'goodsInfo' });
export const pickParentCategory = (params: Pick<Filing, 'value'> = {}): Promise<Option | undefined> =>
  filed('vio/goods-info/parent-categories', params);
/** The name of a department. */
export const pickGoodsDepartment = (params: Filing = {}): Promise<string | undefined> =>
  pick('vio/goods-info/departments', params);
/** The name of a unit: of fixed rate, or of floating rate as assist units have. */
export const pickGoodsUnit = (params: Filing & { immutableRate: boolean }): Promise<string | undefined> =>
  pick('vio/goods-info/units', params);
/** Picks a supplier. A newly added one is returned at once. */
export const pickGoodsSupplier = (
  params: Pick<Filing, 'from'> & { supplier?: Known<Supplier, 'supplierNum' | 'supplierName'> } = {},
): Promise<Known<Supplier, 'supplierNum' | 'supplierName'> | undefined> => pick('vio/goods-info/suppliers', params);

interface Editable {
  /** False only shows the choice. */
  editable?: boolean;
}
export const pickManagementTemplates = many<ManagementTemplate, Editable & { branchNums?: string }>(
  'vio/goods-info/manage-templates',
);
export const pickRequestTemplates = many<RequestTemplate, Editable & { branchNum?: number }>(
  'vio/goods-info/request-templates',
);

/** A product that a kit of this type may hold, found by words or by a scan. */
export const pickKitMember = (params: { itemType?: number }): Promise<GoodsInfoItem | undefined> =>
  pick('vio/goods-info/search-kits', params, 'onSelect');

/** One brand, which a tap chooses. */
export const pickBrandByTap = (): Promise<Brand | undefined> => pick('vio/replenishment/brands');

interface LotSource {
  itemNum: number;
  branchNum?: number;
  storehouseNum?: number;
  /** Offers only lots that exist. */
  noNewLot?: boolean;
}

export const pickLot = (params: LotSource): Promise<StockLot | NewLot | undefined> => pick('common/select-lot', params);

// Partners

export const pickSupplier = (query?: SupplierQuery): Promise<Supplier | undefined> =>
  pick('common/select-supplier', { params: query }, 'onBack');
export const pickSuppliers = (params?: Many<Supplier>): Promise<Supplier[] | undefined> =>
  pick('common/select-suppliers', { multiple: true, ...params });

type KnownAgreement = Known<SupplierAgreement, 'supplierAgreementNo'>;
export const pickAgreements = many<KnownAgreement, AgreementQuery>('common/select-supplier-agreements');
export const pickAgreement = one<KnownAgreement, AgreementQuery>('common/select-supplier-agreements');

/** `query` replaces the filter by the user's branch and regions. */
export const pickClient = (query?: ClientQuery): Promise<WholesaleClient | undefined> =>
  pick('common/select-client', { params: query }, 'onBack');
/** Clients as options of name and `clientFid`. */
export const pickClients = many<Option, { showClientType?: boolean }>('common/select-clients');
/** One of the outlets of a signed-in wholesale client. */
export const pickOutlet = one<ClientRecord, { parentClient?: string }>('common/select-wholesale-client');

/** The number of an audited sale to a wholesale client. */
export const pickSale = ({ clientFid, value }: { clientFid: string; value?: string }): Promise<string | undefined> =>
  pick('whs/wholesale-inner/sale-order', { clientFid, orderFid: value });

// People

type KnownEmployee = Known<Employee, 'employeeNum' | 'employeeName'>;
interface EmployeeFilter {
  /** Branch numbers joined by ",". */
  branchNums?: string;
  /** Such as "业务员". */
  orderType?: string;
}
export const pickEmployee = one<KnownEmployee, EmployeeFilter>('common/select-employees');

/** A salesman of one branch, or the user. */
export const pickSalesman = one<Known<Employee, 'employeeName'>, { branchNum: number }>(
  'vio/purchase-receive/select-employees',
);

type KnownUser = Known<AppUser, 'appUserNum' | 'appUserName'>;
interface UserFilter {
  /** Branch numbers joined by ",". */
  branchNums?: string;
}
export const pickUsers = many<KnownUser, UserFilter>('common/select-users');
export const pickUser = one<KnownUser, UserFilter>('common/select-users');

/** A department of the warehouse; "所有部门" stands for all those of the user. */
export const pickDepartment = one<{ posItemDepartmentName: string }>('common/select-department');
/** Goods departments. */
export const pickDepartments = many<Option>('common/select-departments');

// Money

/** Picks the code of a bank. `condition` filters the banks. */
export const pickBank = (
  params?: One<string> & { condition?: (banks: Option[]) => Option[] },
): Promise<string | undefined> => pick('common/select-bank', params);

interface FundGroup {
  id: number | string;
  name: string;
}
export const pickFundGroup = <Group extends FundGroup>(
  params: One<Group> & { data: readonly Group[] },
): Promise<Group | undefined> => pick('common/recharge-group', params);

type KnownSettlementType = Known<FundSettlementType, 'id' | 'name'>;
export const pickSettlementTypes = many<KnownSettlementType>('common/select-settlement-type');
export const pickSettlementUnit = one<FundSettlementUnit, { unionUser: UnionUser }>('common/settlement-unit');
/** Lets the user choose a settlement unit. The list has at most one, and is empty when the choice was removed. */
export const pickSettlementUnits = many<Known<FundSettlementUnit, 'id' | 'name'>, { unionUser: UnionUser }>(
  'common/settlement-unit',
);

export interface ChosenAccount {
  accountId: string;
  accountName: string;
}

interface FundAccountChoice {
  accounts: readonly ChosenAccount[];
  /** The accounts to choose from. */
  data: readonly ChosenAccount[];
  multiple?: boolean;
}

/** Fund accounts, at least one. */
export const pickFundAccounts = (params: FundAccountChoice): Promise<ChosenAccount[] | undefined> =>
  pick('fund/accounts-record/accounts', params);

/** Sub-merchants of the payment service, of those on offer. */
export const pickSubMerchants = many<Option<number | string>, { branches: readonly Option<number | string>[] }>(
  'fund/transactions/branches',
);
/** Ways to pay, by their names. */
export const pickPayTypes = many<Option>('fund/transactions/pay-types');

/** A template of goods that the user follows. */
export const pickFocusTemplate = (params: One<Option<number>> = {}): Promise<Option<number> | undefined> =>
  pick('report/goods-report/favorite', params);
/** A template by which reports choose their goods, of those for the branch. */
export const pickQueryTemplate = (
  params: One<Option<number>> & { branch: number },
): Promise<Option<number> | undefined> => pick('report/goods-report/flags', params);

// Anything else

interface OptionSource<Value> {
  /** The title of the screen. */
  title: string;
  fetch: () => Promise<readonly Option<Value>[]>;
  /** The placeholder of the search field; "输入名称查询" unless given. */
  placeholder?: string;
}

/** Options that the caller loads. */
export const pickOptions = <Value>(
  params: Many<Option<Value>> & OptionSource<Value>,
): Promise<Option<Value>[] | undefined> => pick('common/multi-select', params);
export const pickOption = async <Value>({
  value,
  ...source
}: One<Option<Value>> & OptionSource<Value>): Promise<Option<Value> | undefined> => {
  const params = { ...source, value: value ? [value] : [], multiple: false };
  return (await pick<Option<Value>[]>('common/multi-select', params))?.[0];
};

// Time

const pickSpan = async (route: RouteName, params: object): Promise<DateRange | undefined> => {
  const span = await pickFrom<[start: string, end: string]>(route, params, 'onClose');
  return span && { start: span[0], end: span[1] };
};

export interface PeriodLimits {
  /** "date" goes with texts "YYYY-MM-DD", "datetime" with "YYYY-MM-DD HH:mm". */
  mode?: 'date' | 'datetime';
  /** The longest range in days, 30 unless given. */
  timeSpan?: number;
  startMinDate?: Date;
  startMaxDate?: Date;
  endMinDate?: Date;
  endMaxDate?: Date;
  hideStart?: boolean;
  hideEnd?: boolean;
}

/** The first and the last day, or moment, of a period. */
export const pickPeriod = (params: Partial<DateRange> & PeriodLimits = {}): Promise<DateRange | undefined> =>
  pickSpan('common/date-picker', params);
/** Two times of the day as "HH:mm". */
export const pickHours = (params: Partial<DateRange> = {}): Promise<DateRange | undefined> =>
  pickSpan('common/hour-picker', params);
/** A month as "YYYY-MM". */
export const pickMonth = ({
  value,
  maxDate,
}: One<string> & { maxDate?: Date | string } = {}): Promise<string | undefined> =>
  pick('common/month-picker', { date: value, maxDate }, 'onClose');

/** A place on the map, or a typed address. */
export const pickPlace = (params: {
  address: string;
  known?: { point: Point; name: string };
}): Promise<MapPlace | undefined> => pick('common/select-place', params);

// Devices

interface Pictures {
  images: GalleryImage[];
  editable?: boolean;
  maxFiles?: number;
  enableVideo?: boolean;
}
/** Lets the user view and change pictures. Returns all of them, including those marked for removal. */
export const editImages = (params: Pictures): Promise<GalleryImage[] | undefined> =>
  pick('common/upload-images', params);
