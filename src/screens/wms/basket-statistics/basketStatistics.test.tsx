import { screen } from '@testing-library/react';
import { figuresOf } from '#/screens/wms/basket-statistics/basketStatistics';
import { createBackOffice } from '#backoffice/backOffice';
import { press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { speakChinese } from '#test/wire';

test.each([
  ['detail', 2, 5, '收到数量：', '+3'],
  ['detail', 5, 2, '归还数量：', -3],
  ['detail', 2, 2, '归还数量：', 0],
  ['summary', 7, 4, '在库数量：', 3],
  ['summary', 0.3, 0.1, '在库数量：', 0.2],
] as const)('%s: %s in and %s out', async (tab, inputStock, outputStock, label, value) => {
  await speakChinese();
  expect(figuresOf(tab, { containerName: '', inputStock, outputStock }).quantity).toEqual([label, value]);
});

test('each tab asks only for what it knows', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/basket-statistics/list', { below: ['dealer/home'], backOffice });
  await screen.findByText('在库金额：263.2');
  await press('明细');
  await screen.findByText('进项金额：451.2');
  await pressButton('筛选');
  await press('进项');
  await press('确定');
  await screen.findByText('出项数量：0');
  const asked = backOffice.requests.filter(({ path }) => path.includes('getStatistics')).map(({ query }) => query);
  expect(asked[0]).not.toHaveProperty('inputOrOutput');
  expect(asked[0]).not.toHaveProperty('filterAntiCopyOrder');
  expect(asked.at(-1)).toMatchObject({ inputOrOutput: '进项', filterAntiCopyOrder: 'true', offset: '0' });
});
