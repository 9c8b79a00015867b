import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const below = ['dealer/home'];
const LIST = 'fund/accounts-record/list';

async function openFlows({ authorities = ['资金账户流水', '资金账户'] } = {}) {
  const backOffice = createBackOffice();
  await renderApp(LIST, { below, backOffice, state: { unionUser: { authorities } } });
  const asked = (path: string) => backOffice.requests.filter((request) => request.path.endsWith(path));
  const choose = async (from: string, to: string) => {
    await pressButton(from);
    await press(to);
    await press('确定');
    await arriveAt(LIST);
  };
  return { backOffice, asked, choose };
}

test('another account begins with what its own channel tells, and the history is asked by kind', async () => {
  const { asked, choose } = await openFlows();
  await screen.findByText('¥5,200');
  await press('历史流水');
  await screen.findAllByText('货款');
  await choose('人民路店汇付账户', '总部中信银行账户');
  await screen.findByText('昨日');
  await press('昨日');
  await waitFor(() => expect(asked('zx.querybalance').at(-1)!.body).toMatchObject({ out_sub_id: 'F00000000021' }));

  await press('历史流水');
  await pressButton('提现');
  await waitFor(() => expect(asked('otherreportfund.page').at(-1)!.body).toMatchObject({ order_type: '提现' }));
  await pressButton('全部');
  await waitFor(() => expect(asked('otherreportfund.page').at(-1)!.body).toMatchObject({ order_type: null }));
});

test('the channel tells of today, also after a look back; the history ends yesterday', async () => {
  const { backOffice, choose } = await openFlows();
  const isAbout = (daysAgo: number) => {
    const day = dayjs().subtract(daysAgo, 'day').format('YYYY-MM-DD');
    return screen.findAllByText(`${day}至${day}`);
  };
  await screen.findByText('¥5,200');
  await choose('人民路店汇付账户', '总部平安账户');
  await pressButton('上一期');
  await isAbout(1);
  await pressButton('下一期');
  await isAbout(0);
  await press('历史流水');
  const sum = await screen.findAllByText('2,030.85');
  let reply = () => {};
  backOffice.faults.push({ path: 'otherreportfund.page', until: new Promise<void>((go) => (reply = go)), times: 1 });
  await pressButton('上一期');
  await isAbout(2);
  // The sums of one day are never shown under another.
  await waitFor(() => expect(screen.queryAllByText('2,030.85').length).toBeLessThan(sum.length));
  reply();
  await waitFor(() => expect(screen.queryAllByText('2,030.85')).toHaveLength(sum.length));
  await press('日');
  await isAbout(1);
});

test('a channel that fails is told, and can be asked again', async () => {
  const { backOffice, choose } = await openFlows();
  await screen.findByText('¥5,200');
  await press('历史流水');
  await screen.findByText('账单下载');
  backOffice.faults.push({ path: 'other.readSettings', drop: 'request', times: 1 });
  await choose('人民路店汇付账户', '总部中国农业银行账户');
  await screen.findByText('网络连接异常，请检查网络');
  // The statement would belong to the previous account.
  expect(screen.queryByText('账单下载')).toBeNull();
  backOffice.faults.push({ path: 'abc.realtimebill', drop: 'request', times: 1 });
  await press('重试');
  await waitFor(() => expect(backOffice.faults).toEqual([]));
  await screen.findByText('网络连接异常，请检查网络');
  await press('重试');
  await screen.findAllByText(/^交易金额：/);
});

test('the balance opens its account for those who may see it', async () => {
  await openFlows({ authorities: ['资金账户流水'] });
  await press('¥5,200');
  await answer('资金账户模块无权限，请联系管理员处理');
});

test('a flow opens with what was booked for it; a statement is asked without what isn’t chosen', async () => {
  const open = jest.spyOn(window, 'open').mockReturnValue(window);
  const { asked } = await openFlows();
  await press(/^\+\d/);
  await arriveAt('fund/accounts-record/detail');
  await screen.findByText(/^ZJ/);
  await pressButton('返回');
  await press('历史流水');
  await press('账单下载');
  await press('确定');
  await waitFor(() => expect(open).toHaveBeenCalledWith(expect.stringContaining('statement')));
  const { body } = asked('record.export.web')[0]!;
  expect(Object.keys(body as object).sort()).toEqual(['app_id', 'date_end', 'date_start', 'out_sub_id']);
});
