import { onlineorderFindCountOmsV2, onlineorderFindOms } from '#/services/mall/omsOrderService';
import * as mall from '#/services/mall/zorvaneMallService';
import { openBackOffice } from '#test/tradeOffice';

beforeEach(() => void openBackOffice());

test('templates and outside orders go their way', async () => {
  expect((await mall.getExpressTemplate()).map(({ label }) => label)).toEqual(['默认(按重量)', '包邮(统一运费)']);

  const { data } = await onlineorderFindOms({ state: 8 });
  const counted = await onlineorderFindCountOmsV2({});
  expect(counted.data[0]).toBeDefined();
  expect(counted.data.find(({ status_name }) => status_name === '新单')?.count).toBe(data.length);
});
