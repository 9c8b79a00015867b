import { screen, waitFor } from '@testing-library/react';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { sum } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'report/abnormal-report/data';
const DETAIL = 'report/abnormal-report/detail';
const branches = [{ branchNum: 11, branchName: '人民路店' }];
const january = { start: '2026-01-01', end: '2026-01-31', type: '月', branches };

test('the figures on the cards are those of the operations behind them', async () => {
  const backOffice = createBackOffice();
  const { handle } = backOffice;
  let operations: { money: number }[] = [];
  backOffice.handle = async (request) => {
    const answer = await handle(request);
    if (request.url.endsWith('findRetailDetail')) operations = JSON.parse(answer.text).content;
    return answer;
  };
  const { requests } = await renderApp(DATA, { backOffice });
  await press('月');
  await waitFor(() => expect(requests.at(-1)?.body).toMatchObject({ dateRange: '月' }));
  const card = (name: string) =>
    waitFor(() => {
      const found = screen.getByRole('button', { name: new RegExp(`^退货${name}`) });
      expect(found.getAttribute('aria-busy')).not.toBe('true');
      return found;
    });
  await user.click(await card('次数'));
  const texts = [(await card('次数')).textContent, (await card('金额')).textContent];
  await press('查看明细');
  await arriveAt(DETAIL);
  await waitFor(() => expect(operations).not.toHaveLength(0));
  const figures = [operations.length, sum(operations.map(({ money }) => money))].map((each) =>
    formatNumberWithCommas(each),
  );
  expect(texts).toEqual(
    [`退货次数${figures[0]}`, `退货金额${figures[1]}`].map((text) => expect.stringContaining(text)),
  );
});

test('another kind is chosen in the title bar; prices are shown where they were changed', async () => {
  await renderApp(DETAIL, { params: { ...january, abnormalType: '删除' } });
  await press('全部商品');
  await arriveAt('report/abnormal-report/goods-detail');
  expect(await screen.findAllByText('商品名称')).toHaveLength(2);
  await user.click(screen.getAllByRole('button', { name: '返回' }).at(-1)!);
  await arriveAt(DETAIL);
  expect(screen.queryByText(/^原价/)).toBeNull();
  await pressButton('删除');
  await press('修改价格');
  await press('确定');
  expect(await screen.findAllByText(/^原价\/实价\/数量 \d/)).not.toHaveLength(0);
  await pressButton('修改价格');
  await press('重置');
  expect(await screen.findByText('暂无数据~')).toBeTruthy();
  expect(await screen.findByRole('button', { name: '异常收银' })).toBeTruthy();
});

test('a till without a name has no replay', async () => {
  const shop = [{ branchNum: 21, branchName: '新城店' }];
  await renderApp(DETAIL, { params: { ...january, branches: shop, abnormalType: '退货' } });
  await press('视频回放');
  expect(await screen.findByText('终端号或终端名称不存在，不支持查看视频')).toBeTruthy();
});
