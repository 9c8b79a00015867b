import { fieldsToAsk, type GoodsListKey } from '#/services/goods/goodsFields';
import { getGoodsInfo } from '#/services/goods/goodsInfoService';
import type { FieldLayout } from '#/services/session/preferences';
import { getSession } from '#/services/session/session';
import { getQueriedGoods } from '#/trade/goods/search/goodsQueryService';
import { getGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import { getGoodsToReceive } from '#/trade/purchase/receipt/receiveService';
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

test('the goods of applications come with the extensions that were chosen for their rows', async () => {
  const backOffice = openBackOffice();
  const { user, preferences, login } = getSession();
  const goodsLayout = { ...preferences.goodsLayout, innerOrder: [['itemExtend2Name']] as FieldLayout };
  bindPlainSession({ user, login, preferences: { goodsLayout }, setting: { itemExtend2Name: '颜色' } });
  await lookups.innerOrder('01', 1, 1);
  expect(backOffice.requests.at(-1)!.body).toMatchObject({ queryItemHasMatrix: true });
});
