import type { PayloadAction } from '@reduxjs/toolkit';
import { isRecord } from '#/services/http/outbound';
import { pick } from '#/services/http/pick';
import { defineSlice, merge } from '#/services/session/slice';
import type { BranchFields, ClientRecord } from '#/services/session/user';

/** A Bluetooth device the user has picked; `ble` when it speaks Low Energy. */
export interface BluetoothDevice {
  id: string;
  name: string;
  ble?: boolean;
}

/** The fields of a product list in their order. Some have a number of days or an hour of the day. */
export type FieldLayout = [field: string, span?: number | null][];

const fields = (...names: string[]): FieldLayout => names.map((name) => [name]);

/** The default storehouse of each document kind; 0 means none chosen. */
export const noStorehouses = {
  purchaseRecieve: 0,
  purchaseBack: 0,
  transferIn: 0,
  transferOut: 0,
  wholesale: 0,
  supplierDelivery: 0,
};

const defaults = {
  categoryLevel: '顶级类',
  /** A scanned or typed quantity is added to that of the line instead of replacing it. */
  stockTakingAdd: false,
  purchaseReceiveAdd: false,
  replenishmentUseTemplate: false,
  showOutBranchName: false,
  /** Grouping of requisition goods: 0 category, 1 template, 2 department, 3 supplier, 4 brand, 5 main supplier. */
  replenishForm: 0,
  replenishOnlyNew: false,
  filterRequestTime: false,
  filterRequestNoStock: false,
  filterWholesaleNoStock: false,
  queryInverytoryAmountZero: false,
  onlyShowLoss: false,
  network: true,
  level2Price: true,
  level3Price: true,
  level4Price: true,
  /** Each scan adds goods at once. */
  enableScanMode: false,
  enableScanAddMode: false,
  storehouse: noStorehouses,
  stockTakingAudit: false,
  /** The label printer. */
  printer: { id: '', name: '' } as BluetoothDevice,
  enableLabelPrinter: true,
  /** Label width and height in millimetres. */
  printerPaper: '40,30',
  flipPrint: false,
  priceTagPrintMode: 'app',
  /** The chosen template of each label kind. */
  labelType: {} as { priceTag?: string; packingPrice?: string; webPriceTag?: string },
  scale: { id: '', name: '' } as BluetoothDevice,
  /** The document printer; paper is 58 or 80 mm wide. */
  orderPrinter: { enable: false, device: { id: '', name: '' } as BluetoothDevice, paper: 58 },
  enableScale: false,
  scaleType: '',
  usalApps: [
    'replenishment',
    'vio/transfer-confirm/orders',
    'transfer-out',
    'vio/inventory-adjust/preselect',
    'vio/stock-taking/list',
    'retail/pos-price-adjustment/orders',
    'vio/goods-search/goods',
    'vio/purchase-receive/list',
    'retail/pos-price-tag/orders',
    'vio/return-order/orders',
    'vio/internal-apply/orders',
    'whs/wholesale/preselect',
    'whs/wholesale-out/orders',
  ],
  usalReports: [
    'report/dashboard/dashboard',
    'report/business-report/data',
    'crm/analysis-member/data',
    'report/goods-report/data',
    'report/coupon-report/data',
  ],
  goodsLayout: {
    /** When each list's layout last changed, in milliseconds. */
    updateTime: {} as Record<string, number>,
    replenishment: fields('itemSpec'),
    goodsFiles: fields('itemCode', 'itemBarcode'),
    wholesale: fields('itemSpec', 'itemInventoryQty'),
    adjustPrice: fields('itemSpec'),
    purchaseOrder: fields('itemBarcode', 'itemSpec'),
    receiveOrder: fields('itemCode', 'itemBarcode', 'itemCategory'),
    supplierDelivery: fields('itemCode', 'itemBarcode'),
    innerOrder: fields('itemCode', 'itemBarcode', 'itemCategory'),
    wholesaleBook: fields('itemCode', 'itemBarcode', 'itemCategory'),
    transferOut: fields('itemCode', 'itemBarcode', 'itemCategory'),
    inventoryQuery: fields(),
    wholesaleOut: fields('itemBarcode', 'itemSpec'),
  },
  toDoList: [] as string[],
  onlineOrderSearchByStore: false,
  /** An online order that arrives is printed at once. */
  onlineOrderAutoPrint: false,
  store: { id: 0, name: '', branch_name: '' },
  goodsSort: 'itemAppSequence',
  filterComponentGoods: false,
  filterSaleCrease: true,
  priceTagFilterComponentGoods: false,
  priceTagFilterSaleCrease: false,
  enableOnlineWholesale: false,
  /** The filters of each list. */
  filter: {
    analysisBusiness: { interval: 60, YoYAndMoMSettings: 'MoM', dailyYoY: 'standard' },
    stockTaking: { filter: ['itemStatus', 'itemEliminativeFlag'] },
    wholesale: { enableOnlineWholesale: false, filterRequestNoStock: false, replenishOnlyNew: false },
    wholesaleOut: { enableOnlineWholesale: false, filterNoStock: false },
    wholesaleBack: { enableOnlineWholesale: false },
    requestOrders: { date: 0 },
    transferInOrders: { date: 0 },
    transferOutOrders: { date: 0 },
    wholesaleIner: { date: 0 },
    inventoryQuery: {
      itemMethod: '',
      status: [] as string[],
      itemUnit: '库存单位',
      notShowZero: true,
      filterNegativeItems: 0,
      supplierType: '',
      inventoryType: 0,
    },
    branchReserve: { showCategory: undefined as boolean | undefined },
  },
  filterPinOrder: false,
  filterZorOrder: true,
  sortingMode: 1,
  showContact: false,
  locale: 'zh-CN',
  /** The camera reads QR codes as well as barcodes. */
  enableScanQRcode: true,
};

/** The choices of a user on this device. */
export type Preferences = typeof defaults & {
  /** The cards of the home page in the user's own order. */
  homeCards?: string[];
  /** The last chosen branch, used again at the next sign-in. */
  branch?: BranchFields;
  /** Notices that a wholesale client has confirmed here. */
  confirmedNotices?: (string | number)[];
  /** The outlet a wholesale client chose last. */
  client?: ClientRecord;
};

export const initialState: Preferences = defaults;

/** Settings of the device: its printers, its scale and its language. */
const OF_DEVICE = [
  'printer',
  'enableLabelPrinter',
  'printerPaper',
  'flipPrint',
  'priceTagPrintMode',
  'orderPrinter',
  'scale',
  'enableScale',
  'scaleType',
  'locale',
] as const;

/** The preferences of a new user of this device. */
export const settingsOfDevice = (preferences: Preferences): Preferences => ({
  ...initialState,
  ...pick(preferences, OF_DEVICE),
});

/**
 * Adds the defaults to the stored choices, one level deep, for members that are new since then. A list that isn't one
 * falls back to its default.
 */
export function withDefaults(stored: Partial<Preferences>): Preferences {
  // Earlier versions stored a bank card here in plain text.
  const { fundRechargeBank: _, ...chosen } = stored as typeof stored & { fundRechargeBank?: object };
  const members = Object.entries(initialState).flatMap(([key, value]): [string, unknown][] => {
    const own = chosen[key as keyof Preferences];
    if (Array.isArray(value)) return [[key, Array.isArray(own) ? own : value]];
    return isRecord(value) ? [[key, { ...value, ...(isRecord(own) ? own : {}) }]] : [];
  });
  return { ...initialState, ...chosen, ...Object.fromEntries(members) };
}

export const preferencesSlice = defineSlice({
  key: 'preferences',
  initialState,
  reducers: {
    setPreferences: merge<Preferences>,
    setItem: merge<Preferences>,
    initPreferences: (_, { payload }: PayloadAction<Partial<Preferences>>) => withDefaults(payload),
    clear: () => initialState,
  },
  stored: { write: (state) => state, read: withDefaults },
});

export const { setPreferences, setItem, initPreferences, clear } = preferencesSlice.actions;
