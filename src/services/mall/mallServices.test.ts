import { onlineorderFindCountOmsV2, onlineorderFindOms } from '#/services/mall/omsOrderService';
import * as mall from '#/services/mall/zorvaneMallService';
import { openBackOffice } from '#test/tradeOffice';

beforeEach(() => void openBackOffice());

test('promotions and outside orders go their way', async () => {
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
