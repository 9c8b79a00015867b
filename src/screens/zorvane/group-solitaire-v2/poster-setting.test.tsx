import { fireEvent, screen } from '@testing-library/react';
import { openPoster } from '#/trade/mall/poster/poster';
import { answer, arriveAt, press, pressButton } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const stored = [
  { type: 'text' as const, content: '新鲜' },
  {
    type: 'img' as const,
    content: JSON.stringify([1, 2].map((id) => ({ id, url: `https://shop.example/${id}.jpg` }))),
  },
];
const onChange = jest.fn();
const open = async (activity: object) => {
  onChange.mockClear();
  await renderApp('zorvane/group-solitaire-v2/poster-setting', {
    params: { valueData: { poster: openPoster(stored), ...activity }, onChange },
    state: mallUser(),
    below: ['zorvane/group-solitaire-v2/orders'],
  });
};
const kinds = () => onChange.mock.lastCall![0].poster.map(({ type }: { type: string }) => type);

test('a text counts as it is typed, wherever its block goes', async () => {
  await open({ effective_state: 'IN_TIME', id: 3 });
  await press('+视频');
  fireEvent.change(await screen.findByDisplayValue('新鲜'), { target: { value: '刚摘的' } });
  // The first block moves to the end.
  await pressButton('上移');
  fireEvent.click((await screen.findAllByRole('button', { name: '上移' }))[0]!);
  await pressButton('移除第2张');
  await answer('确认移除图片?');
  await press('保存');
  await arriveAt('zorvane/group-solitaire-v2/orders');
  const [{ poster, id }] = onChange.mock.lastCall!;
  expect(id).toBe(3);
  expect(kinds()).toEqual(['video', 'img', 'text']);
  expect(poster[1].content).toEqual([{ id: 1, url: 'https://shop.example/1.jpg' }]);
  expect(poster[2].content).toBe('刚摘的');
});

test.each([
  ['an activity that is over', { effective_state: 'EXPIRED' }],
  ['a page that was written elsewhere', { enable_rich_text: true }],
])('%s is only shown', async (_, activity) => {
  await open(activity);
  await screen.findByDisplayValue('新鲜');
  for (const name of ['上移', '删除', '添加图片', '移除第1张', '+文字'])
    expect(screen.queryByRole('button', { name })).toBeNull();
});

test('who leaves without saving is asked, and changes nothing', async () => {
  await open({});
  await press('+文字');
  await pressButton('返回');
  await answer(/^有未保存数据/, '退出');
  await arriveAt('zorvane/group-solitaire-v2/orders');
  expect(onChange).not.toHaveBeenCalled();
});
