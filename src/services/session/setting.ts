import { defineSlice, merge } from '#/services/session/slice';

/** How a price is rounded: half up, the remainder dropped, or any remainder raised. */
export type RoundType = '四舍五入' | '舍零' | '舍入';
/** To whole yuan, one decimal or two. */
export type RoundUnit = '元' | '角' | '分';

/** The format of the labels that the shop's scales print. */
export interface BarcodeParams {
  /** The first digits of each label. */
  preBarcode: string;
  /** The data behind the goods: 1 the money, 2 the weight, 3 the money and then the weight. */
  chooseBarType?: number;
  /** The number of digits, and of decimals among them. */
  lengthOfMoney?: number;
  precisionOfMoney?: number;
  lengthOfWeight?: number;
  precisionOfWeight?: number;
}

/**
 * The book parameters: the configuration of an account set's back office. These defaults apply until the sign-in has
 * read the parameters, and to each missing one. As a bound, 0 means no bound.
 */
const initialState = {
  // Units, quantities and tare
  enableAssistUnit: false,
  enableAssistQty: false,
  enableAssistUnitAsUseUnit: false,
  enableInventoryLnDetailRate: false,
  allowChangeQty: false,
  orderForbidNegative: false,
  enableTare: false,
  outOrderQtySubTareQty: false,
  inOrderLnEnableTare: false,
  enableTransferInSubTareQty: false,

  // Requisition from the centre
  requestNotOverCenterStock: false,
  requestOrderAmountLower: 0,
  requestOrderAmountUpper: 0,
  requestOrderIntegerOnly: false,
  requestCenterInvenoryIgnore: false,
  showCenterInventoryName: false,
  requestOrderNotAllowEditUnit: false,
  requestOrderNotAllowBasicUnit: false,
  inItemNoCheckCenterInventory: false,
  requestShowProductingDate: false,
  appRequestBoundGoods: false,
  enableBoundGoods: false,
  appShowMonthNoRequestItem: false,
  appShowRecommendedCategoryFlag: true,
  appRequestShowPolicyCategoryFlag: true,
  requestAssembleItem: false,
  itemRequestByFatherItem: true,
  addOrderRequestTransferDay: 0,
  requestOrderGenerateOutOrder: false,
  requestOrderEnablePayConfirm: false,
  unTreatedRequestOrderUnAudit: false,

  // Transfers and transfer prices
  centerAuditOutOrder: false,
  branchReceiveUseInOrder: false,
  inOrderFromOutNotAllowEdit: false,
  transferInOrderEditBaseQty: false,
  purchaseUseBoxDeposit: false,
  centerOutOrderGenerateBranchInOrderState: 0,
  appInOrderElectronicSign: false,
  outOrderAuditCheckProductDate: false,
  enableInventoryLock: false,
  unEditTransferOutPrice: false,
  transferPriceRounding: false,
  transferPriceRoundFrom: 0,
  transferPriceRoundType: '四舍五入' as RoundType,
  transferPriceRoundTo: '分' as RoundUnit,
  branchDistributionMatrix: false,

  // Purchasing, receiving and returns
  centerpurchaseNotReceiveMore: false,
  enableLowReceivePrice: false,
  enableLowPriceThanSupplierPrice: false,
  enableLowReceivePriceByPurchase: false,
  receiveOrderNeedPurchase: false,
  purchaseReceiveNotReceiveMore: false,
  enablePurchaseHasRelate: false,
  enableBranchReceiveCenterItems: false,
  returnOrderNeedReceive: false,
  onlyAddDefaultSupplierItem: false,
  enableChangePriceHasRelate: false,
  noAgreementNoItemNoOrderUpdate: false,
  partReceivePurchaseNoAddReceive: false,
  overDeadlinePurchaseOrderNotReceiveOrder: false,
  supplierHandleDeliverQtyGtPurchaseQty: false,
  returnOrderNotAllowEditLowPrice: false,
  purchaseDateByOrderDate: undefined as number | undefined,
  purchaseOrderTransferPriceOnPurchasePrice: false,

  // Internal applications, assembly and kits
  branchInnerNotAllot: false,
  innerOrderReturnReplyNoInOutOrder: false,
  innerOrderReplyCenterOutInOrder: false,
  branchEnableRequestBatch: false,
  canChangeSpiltDetail: false,
  kitItemByFatherItemRequest: false,

  // Wholesale
  wholesaleOrderAmountLower: 0,
  wholesaleOrderAmountUpper: 0,
  centerInvenoryIgnore: false,
  bookIgnoreInventory: false,
  bookIgnoreInventoryBranchNums: [] as number[],
  wholesaleStockoutOrder: false,
  appCanNotEditWholesaleUnit: true,
  appUnableEditWholesaleUnit: true,
  wholesalePriceRounding: false,
  wholesalePriceRoundFrom: 0,
  wholesalePriceRoundType: '四舍五入' as RoundType,
  wholesalePriceRoundTo: '元' as RoundUnit,
  wholesaleInventoryUnit: true,
  wholesaleBookIntegerOnly: false,
  wholesaleBookShowProductingDate: false,
  wholesaleBookEnablePayConfirm: false,
  mallOrderEnableLogisticsFreight: false,
  enableWholesaleBookTemplate: false,
  unableOrderZeroPriceItem: false,
  centerInvenoryRemoveWholeBook: false,
  wholesaleUnExceedCenterInventory: false,
  enableWholesaleDay: false,
  wholesaleDay: 1,
  wholesaleTime: 30,
  wholesaleOrderPrintNeedAudit: false,
  useLastWholePrice: false,
  requestTransferDay: 0,

  // Goods master data
  autoCode: false,
  autoBarCode: false,
  barcodeParams: { preBarcode: '' } as BarcodeParams,
  itemExtend1Name: '',
  itemExtend2Name: '',
  itemExtend3Name: '',
  itemExtend4Name: '',
  itemExtend5Name: '',
  itemExtend6Name: '',
  appMaxCategoryLevelSet: 1,
  defaultImageUrl: '',
  itemBarcodeCannotRepeat: false,
  addItemMustAddStoreItemSupplier: false,
  saleGrossCalcType: '按进货价',
  lotNumberAutoRule: '',
  enableReceiveOrderEditUnit: false,

  // Stock-taking
  applyCheckOrderNeedTask: false,
  checkOrderInByLastPrice: false,
  enableStockCarry: false,

  // Reports and member cards
  enableTax: false,
  enableDiscountShare: false,
  enableIcCardOnline: false,
  enableCardPayDiscount: false,
  cardConsumeDiscountType: '',
};

export type Setting = typeof initialState;

export const settingSlice = defineSlice({
  key: 'setting',
  name: 'settings',
  initialState,
  reducers: { setSettings: merge<Setting>, clear: () => initialState },
});

export const { setSettings } = settingSlice.actions;
