import { screen, waitFor, within } from '@testing-library/react';
import { arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a level is followed into the whole list, where what was paid is told by the ways to pay', async () => {
  const { requests } = await renderApp('crm/analysis-member-purchase/data');
  const asked = () =>
    requests.filter(({ path }) => path.endsWith('purchase.analyse')).map(({ body }) => body as object);
  const shop = within((await screen.findByText('人民路店')).closest<HTMLElement>('[role=listitem]') ?? document.body);
  expect(shop.getAllByText('-微信支付')).not.toHaveLength(0);
  // Cards, chart and list share one request.
  expect(asked()).toEqual([expect.not.objectContaining({ levelIds: expect.anything() })]);
  await pressButton(/^付款金额/);
  await screen.findByText('付款金额周期对比图');
  expect(asked()).toHaveLength(1);

  await pressButton('筛选');
  expect(screen.queryByText('普通会员')).toBeNull();
  await press('金卡会员');
  await press('确定');
  await waitFor(() => expect(asked().at(-1)).toMatchObject({ type: 'DAY', levelIds: [2] }));
  await press('日期分组');
  await press('查看明细');
  await arriveAt('crm/analysis-member-purchase/detail');
  // A single day is divided into hours.
  await screen.findByText('09:00');
  expect(asked().at(-1)).toMatchObject({ levelIds: [2] });
  await press('门店分组');
  const bought = () =>
    screen.getAllByRole('listitem').map((row) => Number(/店.*新购会员数(\d+)/.exec(row.textContent!)?.[1] ?? 0));
  await waitFor(() => expect(Math.max(...bought())).toBeGreaterThan(0));
  // Branches are numbered before they are sorted.
  for (const row of screen.getAllByRole('listitem')) expect(row.textContent).toMatch(/^\d/);
  const before = asked().length;
  await pressButton('新购会员数');
  await waitFor(() => expect(bought()).toEqual(bought().sort((one, other) => other - one)));
  expect(asked()).toHaveLength(before);

  await pressButton('筛选');
  await press('重置');
  await waitFor(() => expect(asked().at(-1)).not.toHaveProperty('levelIds'));
});
