import { goodsDraftOf } from '#/trade/goods/record/goodsDraft';
import { goods } from '#backoffice/seed/goods';
import type { Openings } from '#test/phone/openings/opening';

const item = goods[0]!;
const draft = goodsDraftOf(item, [], 'itemCostPrice');
const supplier = { supplierNum: 101, supplierName: '晨光乳业', storeItemSupplierLastestPrice: 3.2 };
const place = { itemNum: item.itemNum, branchNum: 99, storehouseNum: 21 };
const inventoryItem = { ...place, branchName: '总部', storehouseName: '总部主仓库', inventoryUseAmount: 12 };

export const openings: Openings = {
  'vio/goods-info/detail': { params: { item } },
  'vio/goods-info/grade-item-edit': { params: { item: draft, value: [] } },
  'vio/goods-info/grade-items': { params: { item: draft } },
  'vio/goods-info/other-prices': { params: { prices: draft } },
  'vio/goods-info/other-units': { params: { units: draft } },
  'vio/goods-info/result': { params: { type: 'success', title: '操作成功' } },
  'vio/goods-info/select-code': { params: { item: draft } },
  'vio/goods-search/branch-inventory': { params: { branches: [{ branchNum: 99, branchName: '总部' }], item } },
  'vio/goods-search/detail': { params: { itemNum: item.itemNum } },
  'vio/goods-search/inventories': { params: place },
  'vio/goods-search/inventory': { params: { res: { inventoryItem, inventory: item } } },
  'vio/goods-search/supplier': { params: { supplier, goods: item } },
  'vio/goods-search/suppliers': { params: { item } },
  'vio/my-favorite/orders-select': { params: { itemNum: item.itemNum, itemFlagNum: '1' } },
};
