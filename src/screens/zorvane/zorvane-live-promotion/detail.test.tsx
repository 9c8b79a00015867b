import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { liveRooms } from '#backoffice/areas/mallLive';
import { createBackOffice } from '#backoffice/backOffice';
import { mallAuthorities } from '#backoffice/seed/privileges';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const openRoom = (id: number, rights?: readonly string[]) => {
  const backOffice = createBackOffice();
  const room = liveRooms(backOffice.world).find((each) => each.id === id)!;
  const opened = renderApp('zorvane/zorvane-live-promotion/detail', {
    backOffice,
    params: { id },
    state: mallUser(rights),
  });
  return { backOffice, room, opened };
};
const openTab = async (name: string) => user.click(await screen.findByRole('tab', { name }));
const shownGoods = () => screen.getAllByRole('listitem').map((row) => row.textContent!.split('价格')[0]);

test('a waiting room is saved again; what others have changed, or the form never showed, stays', async () => {
  const { room, opened } = openRoom(502);
  const before = JSON.parse(JSON.stringify(room));
  await opened;
  fireEvent.change(await screen.findByDisplayValue(room.name), { target: { value: '周末试吃会' } });
  const others = { host: '李雷', settings: { ...before.settings, close_like: true } };
  Object.assign(room, others);
  await press('保存并审核');
  await answer('请确认是否保存并审核?');
  await arriveAt('common/result');
  expect(room).toEqual({ ...before, ...others, name: '周末试吃会' });
  await press('继续操作');
  await screen.findByText('周末试吃会');
});

test('an audited room gets goods, puts them on sale, sorts and removes them', async () => {
  const { backOffice, room, opened } = openRoom(501);
  room.goods = [];
  await opened;
  await openTab('直播商品');
  await press('新增商品');
  const boxes = (await screen.findAllByRole('checkbox')).slice(0, 2);
  for (const box of boxes) await user.click(box);
  await press('添加商品');
  await arriveAt('zorvane/zorvane-live-promotion/detail');
  await waitFor(() => expect(shownGoods()).toHaveLength(2));
  const [first, second] = room.goods!;
  const rowOf = (name: string) => within(screen.getByText(name).closest<HTMLElement>('[role=listitem]')!);

  // Goods that can't be bought aren't shown to viewers.
  expect(rowOf(first!.show_name).queryByText('推送')).toBeNull();
  await user.click(rowOf(first!.show_name).getByText('上架'));
  await user.click(await rowOf(first!.show_name).findByText('推送'));
  await screen.findByText('操作成功');
  expect(backOffice.requests.at(-1)?.path).toMatch(/pushproduct$/);
  // Another user has added goods.
  const third = { ...first!, id: 1, show_name: '甜瓜' };
  room.goods!.push(third);
  await user.click(rowOf(second!.show_name).getByText('置顶'));
  await waitFor(() => expect(shownGoods()).toEqual([second!.show_name, first!.show_name, '甜瓜']));
  room.goods!.pop();
  await user.click(rowOf(second!.show_name).getByText('删除'));
  await answer('请确认是否从直播间移除该商品?');
  await waitFor(() => expect(shownGoods()).toEqual([first!.show_name]));

  // The goods of the room aren't offered again.
  backOffice.faults.push({ path: 'newlive.product.page', drop: 'request', times: 1 });
  await press('新增商品');
  // A failure isn't shown as an empty library.
  await pressButton('重试');
  await screen.findAllByRole('checkbox');
  expect(screen.queryByRole('checkbox', { name: new RegExp(first!.show_name) })).toBeNull();
  await user.type(screen.getByPlaceholderText('输入直播商品名称查询'), first!.show_name);
  await screen.findByText('加速备货中，敬请期待~');
});

test('a room on a platform of the mall is upright and a little late unless somebody chooses otherwise', async () => {
  const backOffice = createBackOffice();
  await renderApp('zorvane/zorvane-live-promotion/detail', {
    backOffice,
    params: { isVhallLive: true },
    state: mallUser(),
  });
  await user.type(await screen.findByRole('textbox', { name: '直播间名称' }), '周末直播');
  await screen.findByText('竖屏');
  await press(/^直播延迟/);
  await press('无延迟');
  await press('确定');
  await screen.findByText('无延迟');
  await press('保存并审核');
  await answer('请选择活动日期');
  expect(screen.queryByText('主持人')).toBeNull();
});

test('who may not edit live rooms only looks at them', async () => {
  const { room, opened } = openRoom(
    501,
    mallAuthorities.filter((right) => !right.includes('小程序直播')),
  );
  room.goods = [{ id: 1, variant_id: 1, show_name: '苹果', settings: {} }];
  await opened;
  await screen.findByText(room.name);
  expect(screen.queryByText('保存并审核')).toBeNull();
  await openTab('直播商品');
  await screen.findByText('苹果');
  for (const text of ['新增商品', '上架', '删除']) expect(screen.queryByText(text)).toBeNull();
});
