import { screen, waitFor } from '@testing-library/react';
import { loadLosses, lossColumns } from '#/screens/report/profit-loss-report/profitLoss';
import { round, sum } from '#/services/numbers/round';
import { permittedColumns } from '#/trade/report/columns';
import { createBackOffice } from '#backoffice/backOffice';
import { arriveAt, onDay, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { answerWith, bindPlainSession } from '#test/wire';

const FOLDER = 'report/profit-loss-report';

/** Returns a back office, and its last answer about gains and losses. */
function observed() {
  const backOffice = createBackOffice();
  const { handle } = backOffice;
  const last = { asked: new URLSearchParams(), total: 0 };
  backOffice.handle = async (request) => {
    const answer = await handle(request);
    if (request.url.endsWith('lossProfitAnalysisReport')) {
      const { header, rows } = JSON.parse(answer.text).content as { header: string[]; rows: number[][] };
      last.asked = new URLSearchParams(String(request.body));
      last.total = sum(rows.map((row) => row[header.indexOf('lossMoney')]));
    }
    return answer;
  };
  return { backOffice, last };
}

test.each([
  ['盘盈金额', 'FALSE'],
  ['报损金额', null],
])('the days, branches, goods and categories behind %s add up to its card', async (name, filterZeroLoss) => {
  onDay('2026-12-24');
  const { backOffice, last } = observed();
  await renderApp(`${FOLDER}/data`, { backOffice });
  await press('月');
  const card = new RegExp(`^${name}\\s*-?[\\d,]+\\.\\d\\d`);
  await waitFor(() => expect(last.asked.get('start')).toMatch(/01$/));
  await pressButton(card);
  const amount = Number(card.exec(screen.getByRole('button', { name: card }).textContent!)![0].replace(/[^-\d.]/g, ''));
  expect(amount).not.toBe(0);
  await press('查看更多');
  await arriveAt(`${FOLDER}/detail`);
  for (const [tab, key] of Object.entries({
    日期: 'bizday',
    门店: 'branchNum',
    商品: 'itemNum',
    类别: 'itemCategoryCode',
  })) {
    await press(tab);
    await waitFor(() => expect(last.asked.get('summays')).toBe(key));
    expect([tab, round(last.total, 2)]).toEqual([tab, amount]);
    expect(last.asked.get('filterZeroLoss')).toBe(key === 'itemNum' ? filterZeroLoss : null);
  }
});

test('a figure that was pressed stays large when a third press leaves the rows unsorted', async () => {
  const { backOffice, last } = observed();
  await renderApp(`${FOLDER}/data`, { backOffice });
  await press('查看更多');
  await arriveAt(`${FOLDER}/detail`);
  for (const direction of ['DESC', 'ASC', null]) {
    await pressButton(/^损益数量/);
    await waitFor(() => expect(last.asked.get('lossNum')).toBe(direction));
    // Its name is shown beside the large figure.
    await waitFor(() =>
      expect(screen.getAllByRole('listitem').at(-1)!.textContent).toMatch(/^\d{4}-\d\d-\d\d[\d.]+损益数量/),
    );
  }
});

test.each([`${FOLDER}/data`, 'report/abnormal-report/data'])('%s never tells a failure as nothing', async (route) => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'vireon-report', reply: { code: 1, msg: '报表正在汇总' } });
  await renderApp(route, { backOffice });
  await screen.findByText('报表正在汇总');
  expect(screen.queryByText('暂无数据')).toBeNull();
  backOffice.faults.length = 0;
  await pressButton('重试');
  expect(await screen.findByText(/^查看(更多|明细)$/)).toBeTruthy();
});

test('the chart begins with the first day, the list with the last, and no rate tells a cost that is hidden', async () => {
  bindPlainSession({});
  const rows = [
    ['20240302', 2],
    ['20240301', 1],
  ];
  answerWith(() => ({ body: { code: 0, content: { header: ['bizday', 'lossMoney'], rows, summary: ['', 3] } } }));
  const query = {
    start: '2024-03-01',
    end: '2024-03-02',
    type: '自定义',
    branches: [{ branchNum: 1, branchName: '' }],
  };
  const [gains] = await loadLosses(query, '审核时间');
  expect(gains!.source.map(([day]) => day)).toEqual(['03-01', '03-02']);
  expect(gains!.days.map(({ bizday }) => bizday)).toEqual(['20240302', '20240301']);
  expect(permittedColumns(lossColumns()).map(({ key }) => key)).not.toContain('lossMoneyRate');
});
