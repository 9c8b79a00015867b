import { area, type Handler, type Incoming } from '../area';
import type { SeedGoods } from '../seed/goods';
import type { World } from '../world';

/** Goods as a lookup returns them: with the stock of the branch, and only the wanted fields. */
function answer(found: SeedGoods[], { body, params }: Incoming, world: World) {
  const {
    offset = 0,
    limit = 50,
    extract = '',
    branchNum,
    storehouseNum,
  } = { ...body, extract: params.extract ?? body.extract };
  const places = world.storehouses.filter((place) =>
    storehouseNum ? place.storehouseNum === Number(storehouseNum) : place.branchNum === Number(branchNum),
  );
  const wanted = new Set(['itemNum', 'itemName', 'itemCode', 'itemUnit', ...String(extract).split(',')]);
  return found.slice(Number(offset), Number(offset) + Number(limit)).map(({ itemGrades, ...item }) => {
    const itemInventoryQty = places.reduce(
      (sum, place) => sum + (world.stock.get(`${place.storehouseNum}/${item.itemNum}`) ?? 0),
      0,
    );
    const full = {
      ...item,
      itemInventoryQty,
      itemCenterInventoryQty: itemInventoryQty * 3,
      posItemGrades: itemGrades ?? [],
    };
    return Object.fromEntries(Object.entries(full).filter(([field]) => wanted.has(field)));
  });
}

const byText: Handler = (incoming, world) => {
  const { queryFields = '', itemNumString, itemCategoryCodes } = incoming.body;
  const text = String(queryFields).trim().toLowerCase();
  const nums = itemNumString && String(itemNumString).split(',').map(Number);
  const found = world.goods.filter(
    (item) =>
      (!nums || nums.includes(item.itemNum)) &&
      (!itemCategoryCodes || itemCategoryCodes.includes(item.itemCategoryCode)) &&
      [item.itemName, item.itemCode, item.itemBarcodes, item.itemPinyin].some((field) =>
        field?.toLowerCase().includes(text),
      ),
  );
  return answer(found, incoming, world);
};

const byBarcode: Handler = (incoming, world) => {
  const { barCode } = incoming.body;
  const found = world.goods.filter(
    (item) =>
      item.itemCode === barCode ||
      item.itemBarcodes?.split(',').includes(barCode) ||
      item.itemGrades?.some(({ itemGradeBarcode }) => itemGradeBarcode === barCode),
  );
  return answer(found, incoming, world);
};

export const goodsLookups = { byText, byBarcode };

const toNumber = (text: string | undefined): number => Number(text);

export const goods = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST item/findShort/queryField': byText,
    'POST item/findShort/barCodeV2': byBarcode,
    'POST item/findShort/itemCategoryCode/:codes/:extract': (incoming, world) => {
      const codes = incoming.params.codes!.split(',');
      return answer(
        world.goods.filter(({ itemCategoryCode }) => codes.includes(itemCategoryCode)),
        incoming,
        world,
      );
    },
    'POST item/findShort/itemFlag': byText,
    'GET itemType/findAll': (_, world) => world.categories,
    'GET itemCategory/findAll': (_, world) => world.categories,
    'GET itemCategory/find': (_, world) =>
      world.categories.map(({ categoryParentCode, ...category }) => ({
        ...category,
        parentCategoryCode: categoryParentCode,
      })),
    'GET item/findGrade/itemNum/:item/branchNum/:branch': ({ params }, world) =>
      world.goods.find(({ itemNum }) => itemNum === toNumber(params.item))?.itemGrades ?? [],
    'GET item/branchSalePrice/itemNum/:item': ({ params }, world) => ({
      itemSalePrice: world.goods.find(({ itemNum }) => itemNum === toNumber(params.item))?.itemBranchSalePrice,
    }),
    'GET findSingleParams/branchNum/:branch/paramType/:type': () => [
      { itemLabelNum: 1, paramName: '当季', appType: true },
      { itemLabelNum: 2, paramName: '促销', appType: false },
    ],
    'POST item/findLotPrice': ({ body }, world) =>
      (body.itemPriceDTOs as { itemNum: number }[]).map(({ itemNum }) => {
        const item = world.goods.find((each) => each.itemNum === itemNum);
        return {
          itemTransferPrice: item?.itemTransferPrice,
          itemWholesalePrice: item?.itemWholesalePrice,
          itemCostPrice: item?.itemCostPrice,
        };
      }),
    'GET itemUnit/find': () =>
      ['个', '公斤', '箱', '袋', '瓶'].map((itemUnitName) => ({
        itemUnitName,
        itemUnitRate: 1,
        itemUnitType: '固定换算',
      })),
    'GET itemDepartment/find': () => [{ itemDepartmentName: '生鲜部' }, { itemDepartmentName: '食百部' }],
    'GET itemBrand/find': () => ['晨光', '福满', '洁诺', '金穗'].map((posItemBrandName) => ({ posItemBrandName })),
    'GET itemFlag/find': () => [{ itemFlagNum: 1, itemFlagName: '每日必订', branchs: [] }],
  },
});
