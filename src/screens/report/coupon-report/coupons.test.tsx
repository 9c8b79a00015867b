import { screen, waitFor, within } from '@testing-library/react';
import dayjs from 'dayjs';
import { sum } from '#/services/numbers/round';
import type { PeriodSummary } from '#/trade/report/shaping';
import { createBackOffice, type LoggedRequest } from '#backoffice/backOffice';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const DATA = 'report/coupon-report/data';
const DETAIL = 'report/coupon-report/detail';
const today = dayjs().format('YYYY-MM-DD');

const asked = (requests: readonly LoggedRequest[]) =>
  requests.filter(({ path }) => path.endsWith('findCouponDateSummarys')).map(({ body }) => body as object);

/** Returns a back office, and its answers about coupons. */
function observed() {
  const backOffice = createBackOffice();
  const answers: PeriodSummary[] = [];
  const { handle } = backOffice;
  backOffice.handle = async (request) => {
    const answer = await handle(request);
    if (request.url.endsWith('findCouponDateSummarys')) answers.push(JSON.parse(answer.text).content);
    return answer;
  };
  return { backOffice, answers };
}

test('the types of coupons add up to the totals of both periods, and the whole list keeps the order', async () => {
  const { backOffice, answers } = observed();
  const { requests } = await renderApp(DATA, { backOffice });
  expect(await screen.findByText('会员日发券')).toBeTruthy();
  expect(asked(requests)).toEqual([expect.objectContaining({ dateType: '小时', dateRange: '天', queryMonth: 'true' })]);
  expect(requests.find(({ path }) => path.endsWith('findCouponActionSummarys'))?.body).toMatchObject({
    dateFrom: today,
  });

  await press('月');
  // The cards of the day can no longer be pressed.
  await waitFor(() => expect(asked(requests).at(-1)).toMatchObject({ dateRange: '月' }));
  await press('消费券类型');
  await pressButton(/^核销券金额/);
  await waitFor(() => expect(asked(requests).at(-1)).toMatchObject({ sortField: 'deductionMoney', sortType: 'DESC' }));
  await press('最多显示10条数据(点击查看更多明细)');
  await arriveAt(DETAIL);
  await waitFor(() => expect(asked(requests).at(-1)).toMatchObject({ sortField: 'deductionMoney', dateRange: '月' }));
  await waitFor(() => expect(screen.getAllByRole('listitem').length).toBeGreaterThan(9));
  const { details, detailMonths, ...totals } = answers.at(-1)!;
  expect(details).toHaveLength(12);
  for (const key of ['sendCount', 'deductionMoney', 'orderMoney']) {
    expect(sum(details.map((entry) => entry[key]))).toBe(totals[key]);
    expect(sum(detailMonths.map((entry) => entry[key]))).toBe(totals[`${key}Month`]);
  }
});

test('a type is compared with itself, on whatever page of the earlier period it stands', async () => {
  const backOffice = createBackOffice();
  const entry = (typeId: number, sendCount: number) => ({ typeId, typeName: `券${typeId}`, sendCount });
  const pages = [
    { details: Array.from({ length: 1000 }, (_, i) => entry(i + 1, 5)), detailMonths: [] },
    { details: [entry(1001, 4)], detailMonths: [entry(1, 2)] },
  ];
  backOffice.faults.push(...pages.map((content) => ({ path: 'findCoupon', times: 1, reply: { code: 0, content } })));
  const { requests } = await renderApp(DETAIL, { backOffice });
  const row = (await screen.findByText('券1')).closest<HTMLElement>('[role=listitem]')!;
  await user.click(within(row).getByText('环比'));
  expect(row.textContent).toContain('发券数量5环比额3环比率150.00%');
  const unsorted = { limit: '1000', dateType: '消费券类型' };
  expect(asked(requests)).toMatchObject([
    { ...unsorted, offset: '0' },
    { ...unsorted, offset: '1000' },
  ]);
  expect(asked(requests)[0]).not.toHaveProperty('sortField');
});

test('without a card for the chosen column its order stays, and an activity may cost more than it brings', async () => {
  const backOffice = createBackOffice();
  const content = [{ actionId: 3, actionName: '周末买赠', consumeMoney: 120, orderMoney: 80.5 }];
  backOffice.faults.push({ path: 'findCouponAction', reply: { code: 0, content } });
  const { requests } = await renderApp(DATA, { backOffice });
  await screen.findByText('周末买赠');
  expect(screen.getByText('营销收益').parentElement?.textContent).toBe('营销收益-39.50');

  await press('消费券类型');
  await pressButton('筛选');
  const panel = within((await screen.findByText('显示字段')).parentElement!);
  await user.click(panel.getByText('发券数量'));
  await press('确定');
  await waitFor(() => expect(asked(requests).at(-1)).toMatchObject({ sortField: 'orderMoneyRate' }));
});
