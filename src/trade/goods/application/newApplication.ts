import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { type GoodsUnit, getUnits } from '#/services/goods/goodsService';
import { GRADED } from '#/services/goods/gradeOver';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { isSupermarket } from '#/services/session/productLine';
import type { User } from '#/services/session/user';
import { ApplicationState, type AppliedGoods, type NewGoodsApplication } from '#/trade/goods/application/application';
import { getTemplateInitial } from '#/trade/goods/application/applyGoodsService';
import { PACKS } from '#/trade/goods/goodsUnits';

const TEXTS = ['itemCode', 'itemPinyin', 'itemBarcode', 'itemSpec', 'itemCategory', 'itemCategoryCode', 'itemPlace'];
const MORE_TEXTS = ['itemDepartment', 'itemPurchaseScope'];
const PRICES = ['Regular', 'Level2', 'Level3', 'Level4', 'Cost', 'Transfer', 'Wholesale'].map(
  (kind) => `item${kind}Price`,
);
const NUMBERS = [2, 3, 4].map((level) => `itemLevel${level}Wholesale`);
const OFF = ['Weight', 'SaleCease', 'StockCease', 'PriceTag', 'Wholesale'].map((flag) => `item${flag}Flag`);
const MORE_OFF = ['itemPackageActived', 'itemPointActived', 'itemDiscounted', 'itemEnableBarRate'];
const UNLOCKED = ['itemTransferFixedGross', 'itemWholesaleFixedGross'];

const each = <Value>(fields: readonly string[], value: Value) =>
  Object.fromEntries(fields.map((field) => [field, value]));

/** Goods of which nothing is known but their name. They count in the first unit of fixed rate. */
function plainGoods(itemName: string, units: readonly GoodsUnit[], user: User): AppliedGoods {
  const { itemUnitName = '', itemUnitRate = 0 } = units.find(({ itemUnitType }) => itemUnitType === '固定换算') ?? {};
  return {
    ...each([...TEXTS, ...MORE_TEXTS], ''),
    ...each([...PRICES, ...NUMBERS, 'itemValidPeriod', 'itemStatus', 'itemTransferGross', 'itemWholesaleGross'], 0),
    ...each([...OFF, ...MORE_OFF, ...UNLOCKED], false),
    ...each(
      PACKS.map((pack) => `item${pack}Unit`),
      itemUnitName,
    ),
    ...each(
      PACKS.map((pack) => `item${pack}Rate`),
      itemUnitRate,
    ),
    itemName,
    itemUnit: itemUnitName,
    itemCostMode: '加权平均法',
    itemType: 1,
    itemPosChangePriceFlag: true,
    itemSaleNoStore: true,
    itemTransferFixType: 1,
    itemWholesaleFixType: 1,
    itemPriceAdj: 2,
    itemMethod: isSupermarket(user) ? '' : '购销',
    posImageDTOS: [],
    itemBars: [],
  };
}

/** What an application begins with: similar goods, else the template of head office, else a name alone. */
export async function newGoodsApplication(
  itemName: string,
  similar: GoodsInfoItem | undefined,
  user: User,
): Promise<NewGoodsApplication> {
  const goods = similar ? { ...similar, itemName: itemName || similar.itemName } : await fromTemplate(itemName, user);
  return {
    applyPositemFid: '',
    applyPositemCreator: user.userName,
    applyPositemCreateTime: '',
    applyPositemMemo: '',
    branchNum: user.branchNum,
    branchName: user.branchName,
    state: { stateCode: ApplicationState.Pending, stateName: '制单' },
    posItemV2DTO: { ...goods, itemNum: undefined },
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
