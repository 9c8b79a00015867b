import { fieldsToAsk, type GoodsField, type GoodsListKey } from '#/services/goods/goodsFields';
import { getGoodsInfo } from '#/services/goods/goodsInfoService';
import { getSession } from '#/services/session/session';
import { getQueriedGoods } from '#/trade/goods/search/goodsQueryService';
import { getGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { receiptListQuery } from '#/trade/purchase/receipt/receiptGoods';
import { getGoodsToReceive } from '#/trade/purchase/receipt/receiveService';
import { deliveryListQuery } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { getRequestGoods } from '#/trade/requisition/requestGoodsService';
import { adjustableGoods } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { applicationGoods } from '#/trade/transfer/application/innerOrderService';
import type { InnerOrder } from '#/trade/transfer/application/internalApply';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import { transferGoods } from '#/trade/transfer/out/transferOutService';
import { getDealerItems } from '#/trade/wholesale/portal/dealerService';
import { getWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

type Lookup = (categoryCode: string, page: number, limit: number) => Promise<unknown>;

const lookups: Record<GoodsListKey, Lookup> = {
  replenishment: getRequestGoods,
  goodsFiles: (categoryCode) => getGoodsInfo({ categoryCode, branchNum: 2 }),
  adjustPrice: adjustableGoods.getItems,
  purchaseOrder: getGoodsToPurchase,
  receiveOrder: getGoodsToReceive,
  wholesaleBook: getWholesaleGoods,
  wholesaleOut: getWholesaleGoods,
  innerOrder: (...page) => applicationGoods({ outBranchNum: 2, branchNum: 11 } as InnerOrder).getItems(...page),
  transferOut: (...page) => transferGoods(emptyTransferOut).getItems(...page),
  inventoryQuery: getQueriedGoods,
  supplierDelivery: getGoodsToPurchase,
  wholesale: getDealerItems,
};

test.each(Object.keys(lookups) as GoodsListKey[])(
  'the goods of %s come with all that its rows may show',
  async (list) => {
    const backOffice = openBackOffice();
    await lookups[list]('01', 1, 1);
    const { path, query, body } = backOffice.requests.at(-1)!;
    const { extract = query.extract ?? decodeURIComponent(path) } = (body ?? {}) as { extract?: string };
    expect(extract.split(/[,/]/)).toEqual(expect.arrayContaining(fieldsToAsk(list)));
  },
);

const chooses = (list: GoodsListKey, field: GoodsField) => {
  const { user, preferences, login } = getSession();
  const goodsLayout = { ...preferences.goodsLayout, [list]: [[field]] };
  bindPlainSession({ user, login, preferences: { goodsLayout }, setting: { itemExtend2Name: '颜色' } });
};

test('the goods of applications come with the extensions that were chosen for their rows', async () => {
  const backOffice = openBackOffice();
  chooses('innerOrder', 'itemExtend2Name');
  await lookups.innerOrder('01', 1, 1);
  expect(backOffice.requests.at(-1)!.body).toMatchObject({ queryItemHasMatrix: true });
});

test('goods to receive and to deliver come with their stock where it was chosen for their rows', () => {
  openBackOffice();
  expect(receiptListQuery(purchaseReceiveSlice.initialState.order)).not.toHaveProperty('queryInventory');
  chooses('receiveOrder', 'itemInventoryQty');
  expect(receiptListQuery(purchaseReceiveSlice.initialState.order)).toMatchObject({ queryInventory: true });
  chooses('supplierDelivery', 'itemInventoryQty');
  expect(deliveryListQuery(supplierDeliverySlice.initialState.order, 'list')).toMatchObject({ queryInventory: true });
});
