import { errorCode } from '#/services/http/reply';
import { onlineorderFindCountOmsV2, onlineorderFindOms } from '#/services/mall/omsOrderService';
import * as mall from '#/services/mall/zorvaneMallService';
import * as mallOrders from '#/services/mall/zorvaneOrderService';
import { openBackOffice } from '#test/tradeOffice';

beforeEach(() => void openBackOffice());

test('orders from the mall and from outside go their way', async () => {
  const page = async (state: string, pick_type: string) => {
    const { content = [] } = await mallOrders.querySaleOrderPage({ display_states: [state], pick_types: [pick_type] });
    return content as (mallOrders.MallSaleOrder & { id: string })[];
  };
  const [{ id } = { id: '' }] = await page('WAIT_DISTRIBUTION', 'EXPRESS');
  await mallOrders.completeDistributionService({ id });
  const parcel = { order_id: id, detail_nums: [1], company_name: '顺达快运', express_no: 'SD1;SD2' };
  await mallOrders.expressPackageAdd(parcel);
  await expect(mallOrders.expressPackageAdd(parcel)).rejects.toThrow('订单状态已改变');
  const { result } = await mallOrders.readSaleOrderDetail(id, true);
  expect(result.sale_order_detail_dtos?.[0]?.param?.express_no).toBe('SD1;SD2');

  await mallOrders.saleOrderPrint(id);
  expect(await mallOrders.saleOrderPrint(id).catch(errorCode)).toBe(mallOrders.ALREADY_PRINTED);
  await mallOrders.saleOrderPrint(id, true);
  const refunds = await mallOrders.getMallOrders({ refund_states: ['REFUNDING'] });
  expect(refunds.result.content?.length).toBeGreaterThan(0);

  const running = (await mall.getMallPromotions({ effective_states: ['IN_TIME'] })).result.content![0] as unknown as {
    id: number;
  };
  await expect(mall.deleteMallPromotion({ id: running.id })).rejects.toThrow('活动已开始');
  expect((await mall.getMallPromotion({ id: running.id })).point_max_ratio).toBe(30);
  expect((await mall.getExpressTemplate()).map(({ label }) => label)).toEqual(['默认(按重量)', '包邮(统一运费)']);

  const { data } = await onlineorderFindOms({ state: 8 });
  const counted = await onlineorderFindCountOmsV2({});
  expect(counted.data[0]).toBeDefined();
  expect(counted.data.find(({ status_name }) => status_name === '新单')?.count).toBe(data.length);
});
