import { fireEvent, screen, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const onChange = jest.fn<void, [unknown]>();
beforeEach(() => onChange.mockClear());
const open = (route: RouteName, params: object) =>
  renderApp(route, { params: { ...params, onChange }, below: ['zorvane/group-solitaire-v2/orders'] });
const type = async (name: string, value: string) =>
  fireEvent.change(await screen.findByRole('textbox', { name }), { target: { value } });

test('days until the last fetching stay within a month, and what belongs to the other way is kept', async () => {
  const title = '门店确认收货后截止提货天数';
  for (const [typed, kept] of [
    ['', 1],
    ['10', 10],
    ['31', 30],
  ] as const) {
    const valueData = { pick_date_type: 'DAYS', after_distributed_days: 5, promise_start: '2026-12-30 08:00' };
    const { unmount } = await open('zorvane/zorvane-hht/pick-date-setting', { valueData });
    await type(title, typed);
    await press('保存');
    await waitFor(() => expect(onChange).toHaveBeenLastCalledWith({ ...valueData, after_distributed_days: kept }));
    unmount();
  }
});

test('a window for fetching may stay open at its end', async () => {
  const valueData = { pick_date_type: 'DATE', promise_start: '2026-12-30 08:00', promise_end: '2026-12-31 20:00' };
  await open('zorvane/group-solitaire-v2/pick-date-setting', { valueData });
  await press('结束时间');
  await press('清空');
  await press('保存');
  await waitFor(() => expect(onChange).toHaveBeenCalledWith({ ...valueData, promise_end: '' }));
});

test('ways to pay that are no longer offered stay chosen, and one that is gone is dropped', async () => {
  const backOffice = createBackOffice();
  await renderApp('zorvane/group-solitaire-v2/pay-type', {
    backOffice,
    params: { value: ['TRELIX', 'PRESENT_MONEY', 'WEAPP'], onChange },
    below: ['zorvane/group-solitaire-v2/orders'],
  });
  await user.click(await screen.findByText('积分消费'));
  await press('确定');
  await waitFor(() => expect(onChange).toHaveBeenCalled());
  const [chosen] = onChange.mock.calls[0] as [{ value: string }[]];
  expect(chosen.map(({ value }) => value)).toEqual(['PRESENT_MONEY', 'WEAPP', 'POINT']);
});

test('no groups, and groups of nobody, are refused', async () => {
  await open('zorvane/group-solitaire-v2/group-count', { item: { name: '拼团', group_count: null } });
  await type('拼团总数', '0');
  await press('确定');
  await answer('拼团总数不能为0');
  await type('拼团总数', '');
  await type('单团参团人数', '3');
  await press('确定');
  await waitFor(() =>
    expect(onChange).toHaveBeenCalledWith({ name: '拼团', group_count: null, group_person_count: 3 }),
  );
});

test('prices by level say why the names of the levels are missing, and offer to read them again', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'viperlevel.find', status: 500, times: 1 });
  await renderApp('zorvane/zorvane-hht/member', {
    backOffice,
    params: { item: { member_discount_params: [{ member_level: 1, discount: 0.9 }] }, onChange },
  });
  await press('重试');
  await screen.findByText('普通会员');
});

test('a price for groups of the enterprise WeChat stays off where there is none, and a dialog says why', async () => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('wecom-suit', null);
  await renderApp('zorvane/group-solitaire-v2/wecom-discount', {
    backOffice,
    params: { item: { name: '拼团', we_com_discount_param: null }, onChange },
    below: ['zorvane/group-solitaire-v2/orders'],
  });
  await user.click(await screen.findByRole('switch', { name: '启用群友价' }));
  await answer('检测到你未安装企业微信不支持启用该功能');
  await press('确定');
  await waitFor(() => expect(onChange).toHaveBeenCalledWith({ name: '拼团', we_com_discount_param: null }));
});

test('a price for groups of the enterprise WeChat that is switched off by mistake comes back as it was typed', async () => {
  const we_com_discount_param = { discount_type: 'discount_rate', discount_rate: 0.88 };
  await open('zorvane/group-solitaire-v2/wecom-discount', { item: { name: '拼团', we_com_discount_param } });
  await type('活动价折扣设置（如9折输入9）', '8.5');
  const isOn = await screen.findByRole('switch', { name: '启用群友价' });
  await user.click(isOn);
  await user.click(isOn);
  await press('确定');
  const typed = { ...we_com_discount_param, discount_rate: 0.85 };
  await waitFor(() => expect(onChange).toHaveBeenCalledWith({ name: '拼团', we_com_discount_param: typed }));
});
