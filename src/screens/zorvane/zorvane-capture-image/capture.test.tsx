import { act, screen, waitFor } from '@testing-library/react';
import type { ScriptedPageProps } from '#/components/web/ScriptedPage.native';
import { materials } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

let send: (text: string) => void;
const mockRun = jest.fn<void, [string]>();
jest.mock('#/components/web/ScriptedPage', () => ({
  canLookInside: () => true,
  ScriptedPage: ({ ref, onMessage }: ScriptedPageProps) => {
    if (ref && 'current' in ref) ref.current = { run: mockRun };
    send = onMessage;
    return null;
  },
}));
jest.mock('#/services/http/filePart', () => ({
  filePart: async ({ name, type }: { name: string; type: string }) => new File(['x'], name, { type }),
}));

const picture = (size: number) => `data:image/png;base64,${btoa('x'.repeat(size))}`;
const [small, large, larger] = [picture(51_200), picture(51_201), picture(60_000)];

test('images of a page are kept in a folder of their own, which the second save finds again', async () => {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  await renderApp('zorvane/zorvane-capture-image/main', { backOffice });
  await answer(/^批量抓图为/, '同意');
  await press('确认');
  await answer('请输入需要抓图的网址');
  await user.type(screen.getByLabelText('页面网址'), 'shop.example/cakes');
  await press('确认');
  await arriveAt('zorvane/zorvane-capture-image/detail');
  await act(async () => {
    send(JSON.stringify([small]));
    send(JSON.stringify({ title: '蛋糕', first: true }));
  });
  await press('抓取图片');
  await act(async () => send(JSON.stringify([small, '', large, larger])));
  await arriveAt('zorvane/zorvane-capture-image/image');

  await waitFor(() => expect(screen.getAllByRole('button', { name: /^查看第/ })).toHaveLength(3));
  await user.click(screen.getByRole('switch', { name: '过滤小图' }));
  await press('全选图片');
  const save = async () => {
    await press('保存素材库');
    await press('确定');
  };
  backOffice.faults.push({ path: 'resource.batchupload', drop: 'reply', times: 1 });
  await save();
  const folderOf = (name: string) => materials(world).folders.find((folder) => folder.name === name);
  const kept = () => world.kept.get(`mall/folder/${folderOf('蛋糕')?.id}`);
  await waitFor(() => expect(kept()).toHaveLength(2));
  await screen.findByText('操作成功');
  expect(kept()).toHaveLength(2);
  await save();
  await waitFor(() => expect(kept()).toHaveLength(4));
  expect(folderOf('蛋糕')!.parent_id).toBe(folderOf('网页抓图')!.id);
  expect(materials(world).folders.filter(({ name }) => name === '蛋糕')).toHaveLength(1);

  await pressButton('返回');
  await pressButton('返回');
  await press('清空');
  await answer('请确认是否清空历史记录?');
  await waitFor(() => expect(screen.queryByText(/^蛋糕/)).toBeNull());
});

test('where an image can’t be loaded, all others are still chosen and dropped at once', async () => {
  const images = [large, larger, 'https://shop.example/gone.png'];
  await renderApp('zorvane/zorvane-capture-image/image', { params: { images, title: '' } });
  for (const checked of [true, false]) {
    await press('全选图片');
    await waitFor(() => expect(screen.getAllByRole('checkbox', { checked })).toHaveLength(3));
  }
});
