import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { type GoodsUnit, getUnits } from '#/services/goods/goodsService';
import { GRADED } from '#/services/goods/gradeOver';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import {
  type AppliedGoods,
  GoodsApplicationState,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';
import { getTemplateInitial } from '#/trade/goods/application/applyGoodsService';
import { gradesLike } from '#/trade/goods/record/gradeLines';

/** Returns goods with only a name. Their unit is the first one with a fixed rate. */
function plainGoods(itemName: string, units: readonly GoodsUnit[], user: User): AppliedGoods {
  const { itemUnitName = '', itemUnitRate = 0 } = units.find(({ itemUnitType }) => itemUnitType === '固定换算') ?? {};
  return {
    itemName,
    itemCode: '',
    itemPinyin: '',
    itemBarcode: '',
    itemSpec: '',
    itemPlace: '',
    itemCategory: '',
    itemCategoryCode: '',
    itemDepartment: '',
    itemPurchaseScope: '',
    itemType: 1,
    itemMethod: isSupermarket(user) ? '' : '购销',
    itemCostMode: '加权平均法',
    itemStatus: 0,
    itemValidPeriod: 0,
    posImageDTOS: [],
    itemBars: [],

    itemUnit: itemUnitName,
    itemPurchaseUnit: itemUnitName,
    itemPurchaseRate: itemUnitRate,
    itemTransferUnit: itemUnitName,
    itemTransferRate: itemUnitRate,
    itemWholesaleUnit: itemUnitName,
    itemWholesaleRate: itemUnitRate,
    itemInventoryUnit: itemUnitName,
    itemInventoryRate: itemUnitRate,

    itemRegularPrice: 0,
    itemLevel2Price: 0,
    itemLevel3Price: 0,
    itemLevel4Price: 0,
    itemCostPrice: 0,
    itemTransferPrice: 0,
    itemWholesalePrice: 0,
    itemLevel2Wholesale: 0,
    itemLevel3Wholesale: 0,
    itemLevel4Wholesale: 0,
    itemTransferFixType: 1,
    itemTransferGross: 0,
    itemTransferFixedGross: false,
    itemWholesaleFixType: 1,
    itemWholesaleGross: 0,
    itemWholesaleFixedGross: false,

    itemPosChangePriceFlag: true,
    itemPriceAdj: 2,
    itemSaleNoStore: true,
    itemSaleCeaseFlag: false,
    itemStockCeaseFlag: false,
    itemWeightFlag: false,
    itemPackageActived: false,
    itemPointActived: false,
    itemDiscounted: false,
    itemPriceTagFlag: false,
    itemWholesaleFlag: false,
    itemEnableBarRate: false,
  };
}

/**
 * Returns a copy of similar goods. It keeps code and barcode. Where these are taken, head office can have new ones
 * created when it accepts the application. Further barcodes would belong to both goods.
 */
const copyOf = (similar: GoodsInfoItem, itemName: string): AppliedGoods => ({
  ...similar,
  itemName: itemName || similar.itemName,
  itemBars: [],
  posItemGrades: gradesLike(similar),
});

/** Returns the supplier of the goods. Where new goods need terms with a supplier, it is the supplier of those terms. */
function supplierOf({ supplier, storeItemSupplier }: AppliedGoods, user: User) {
  const hasDealings = isSupermarket(user) && getSession().setting.addItemMustAddStoreItemSupplier;
  return (hasDealings && storeItemSupplier?.supplierDTO) || supplier;
}

/** Returns a new application, based on similar goods, on the template of head office, or only on a name. */
export async function newGoodsApplication(
  itemName: string,
  similar: GoodsInfoItem | undefined,
  user: User,
): Promise<NewGoodsApplication> {
  const goods = similar ? copyOf(similar, itemName) : await fromTemplate(itemName, user);
  return {
    applyPositemFid: '',
    applyPositemCreator: user.userName,
    applyPositemCreateTime: '',
    applyPositemMemo: '',
    branchNum: user.branchNum,
    branchName: user.branchName,
    state: { stateCode: GoodsApplicationState.Pending, stateName: '制单' },
    posItemV2DTO: { ...goods, itemNum: undefined, supplier: supplierOf(goods, user) },
  };
}

async function fromTemplate(itemName: string, user: User): Promise<AppliedGoods> {
  const [units, template] = await Promise.all([getUnits(), getTemplateInitial(HEAD_OFFICE)]);
  if (!template) return plainGoods(itemName, units, user);
  return {
    ...template,
    itemName,
    itemCode: '',
    itemBarcode: '',
    itemBars: [],
    itemMethod: isSupermarket(user) ? '' : template.itemMethod,
    itemSaleCeaseFlag: template.itemType === GRADED ? false : template.itemSaleCeaseFlag,
  };
}
