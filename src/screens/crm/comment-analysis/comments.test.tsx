import { screen, waitFor, within } from '@testing-library/react';
import { Linking } from 'react-native';
import { commentCards, isPicture, maskedPhone } from '#/screens/crm/comment-analysis/comments';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

test('figures are shown as they come, phones without their middle, and pictures are told by their names', () => {
  bindPlainSession();
  const texts = (summary?: Parameters<typeof commentCards>[0]) => commentCards(summary).map(({ text }) => text);
  expect(
    texts({ avg_comment_grade: 4.6, comment_count: 0, order_comment_proportion: 12.5, branch_ranking: 0 }),
  ).toEqual(['4.6', '0', '---', '12.5%', '---']);
  expect(texts({ order_comment_proportion: 0 })[3]).toBe('0%');
  expect(texts()).toEqual(['---', '---', '---', '---', '---']);
  expect(['13800138000', '+86 13800138000', '138-0013', null].map(maskedPhone)).toEqual([
    '138****8000',
    '+86 138****8000',
    '138-0013',
    '',
  ]);
  expect(['a.JPG', 'a.b/c.jpeg', 'a.mp4', 'a.jpg?x=1', 'jpg'].map(isPicture)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
});

const ROUTE = 'crm/comment-analysis/detail';
const params = {
  start: '2026-12-01',
  end: '2026-12-03',
  type: '自定义',
  branches: [{ branchNum: 11, branchName: '' }],
};

test('the recording of a checkout is opened for its till, and missed where the bill names none', async () => {
  const backOffice = createBackOffice();
  const { requests } = await renderApp(ROUTE, { params, backOffice });
  backOffice.faults.push({ path: 'posorder.read', reply: { code: 0, result: { order_machine: '' } }, times: 1 });
  await press('视频回放');
  await answer('终端号或终端名称不存在，不支持查看视频');
  await press('视频回放');
  await arriveAt('report/abnormal-report/video-preselect');
  const reads = requests.filter(({ path }) => path.endsWith('posorder.read'));
  expect(reads).toHaveLength(2);
  expect(Object.keys(reads[1]!.query)).toEqual(['orderNo']);
});

test('files that are no pictures are left to the browser, if they lie on the web', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const comment = {
    id: 1,
    comment_time: '2026-12-01 10:00:00',
    order_time: '2026-12-01 09:00:00',
    order_ref_id: '1',
    comment_pic: ['https://files.test/a.mp4', 'tel:110#.mp4', 'https://files.test/b.png'],
  };
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'comment.page', reply: { code: 0, data: { content: [comment] } } });
  await renderApp(ROUTE, { params, backOffice });
  await pressButton('晒图1');
  await answer(/^a\.mp4需下载/);
  await waitFor(() => expect(open).toHaveBeenCalledWith('https://files.test/a.mp4'));
  await pressButton('晒图2');
  await answer('文件地址不正确，无法打开');
  expect(open).toHaveBeenCalledTimes(1);
  await pressButton('晒图3');
  const viewer = within(await screen.findByRole('dialog', { name: '查看图片' }));
  expect(viewer.getByText(/3\s*\/\s*3/)).toBeTruthy();
});

test('grades, words and pictures choose comments, and nothing chosen asks for all', async () => {
  const { requests } = await renderApp(ROUTE, { params });
  const last = () => requests.findLast(({ path }) => path.endsWith('comment.page'))?.body as object;
  await screen.findAllByText('结账单号');
  for (const name of ['commentGrades', 'uploadContent', 'uploadPic']) expect(last()).not.toHaveProperty(name);
  await pressButton('筛选');
  await press('5星');
  const [, pictures] = await screen.findAllByText('否');
  await user.click(pictures!);
  await press('确定');
  await waitFor(() => expect(last()).toMatchObject({ commentGrades: [5], uploadPic: false }));
  await pressButton('筛选');
  await press('重置');
  await waitFor(() => expect(last()).not.toHaveProperty('commentGrades'));
});
