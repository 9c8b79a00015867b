import { initialState as preferences } from '#/services/session/preferences';
import { getSession } from '#/services/session/session';
import { highestPrice, orderListQuery, orderScope } from '#/trade/purchase/order/orderedGoods';
import { emptyPurchase } from '#/trade/purchase/order/purchaseOrder';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

const order = { ...emptyPurchase, supplierNum: 101, branchNum: 2, storehouseNum: 21, supplierMethod: '购销' };
const session = (user: object, setting: object = {}, purchaseOrder: [string, number?][] = []) =>
  bindPlainSession({
    user,
    setting,
    preferences: { goodsLayout: { ...preferences.goodsLayout, purchaseOrder } },
  });

const BOUND = { enablePurchaseHasRelate: true };
const DEFAULT_ONLY = { onlyAddDefaultSupplierItem: true };

test.each<[string, object, object, boolean]>([
  ['an account set without a rule', { bookCode: '1' }, {}, false],
  ['one that deals in supplied goods', { bookCode: '1' }, BOUND, true],
  ['one with default suppliers', { bookCode: '1' }, DEFAULT_ONLY, true],
  ['a supplier', { bookCode: '1', userType: 'SUPPLIER_USER' }, {}, true],
  ['a shop where only centres are bound', { bookCode: '4173' }, { ...BOUND, ...DEFAULT_ONLY }, false],
  ['a centre there', { bookCode: '4173', branchRdc: true }, BOUND, true],
])('goods to order are those of the supplier or all: %s', (_, user, setting, isBound) => {
  session(user, setting);
  expect(orderScope(order).querySupplierNum).toBe(isBound ? 101 : undefined);
  expect(orderScope(order, true)).toMatchObject({ querySupplierNum: 101, purchaseUsual: true });
});

test('figures are asked for only where the rows show them', () => {
  session({});
  expect(orderListQuery(order)).not.toHaveProperty('querySaleDay');
  session({}, { itemExtend1Name: '产地' }, [['itemSaleMoney', 7], ['itemExtend1Name'], ['afloatQty']]);
  expect(orderListQuery(order)).toMatchObject({
    querySaleDay: '0,7,0,0',
    queryItemHasMatrix: true,
    queryAfloatQty: true,
    storehouseNum: 21,
  });
  session({ centerBranchNum: 3 }, {}, [['itemCenterInventoryQty']]);
  expect(orderListQuery(order)).toMatchObject({ queryCenterInventory: true, centerBranchNum: 3 });
});

test('goods may cost what was agreed with the supplier, unless they or their category are exempt', async () => {
  const { world } = openBackOffice();
  const goods = { ...world.goods[0]!, storeItemSupplierCost: 5 };
  expect(await highestPrice(goods)).toBeUndefined();

  const { login, user } = getSession();
  bindPlainSession({ login, user, setting: { enableLowPriceThanSupplierPrice: true } });
  expect(await highestPrice(goods)).toBe(5);
  expect(await highestPrice({ ...goods, enableHighPriceThanSupplierPrice: true })).toBeUndefined();
  const category = world.categories.find(({ categoryCode }) => categoryCode === goods.itemCategoryCode)!;
  Object.assign(category, { enableExceedPrice: true });
  expect(await highestPrice(goods)).toBeUndefined();
});
