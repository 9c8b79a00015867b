import { screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { chooseFromAlbum, type PickedFile, takePhoto } from '#/devices/pictures/takeFiles';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/pictures/takeFiles', () => ({ takePhoto: jest.fn(), chooseFromAlbum: jest.fn() }));

const stored = (id: number, name = `${id}.jpg`) => ({ id, url: `https://files/${name}`, deleted: false });
const file = (path: string, size = 1): PickedFile => ({ path, size, width: 4, height: 3, mime: 'image/jpeg' });

const onChange = jest.fn();
const open = (params: object) =>
  renderApp('common/upload-images', { params: { onChange, ...params }, below: ['homepage/index'] });
const choose = async (name: string) => userEvent.click(await screen.findByText(name));
const cells = () => screen.queryAllByRole('button', { name: /^查看第/ });

beforeEach(() => jest.clearAllMocks());

test('the limit counts the pictures shown, and a removed stored one is handed back marked', async () => {
  jest.mocked(takePhoto).mockResolvedValue([file('blob:new')]);
  const images = [1, 2, 3, 4, 5].map((id) => stored(id));
  await open({ images });
  await pressButton('添加图片');
  await screen.findByText('最多可上传5张图片');
  expect(screen.queryByText('相机')).toBeNull();
  await userEvent.keyboard('{Escape}');

  await pressButton('移除第1张');
  const question = await screen.findByRole('alertdialog', { name: /^注意/ });
  await userEvent.click(within(question).getByRole('button', { name: '确定' }));
  await waitFor(() => expect(cells()).toHaveLength(4));

  await pressButton('添加图片');
  await choose('相机');
  await waitFor(() => expect(cells()).toHaveLength(5));
  await pressButton('确定');
  expect(onChange).toHaveBeenCalledTimes(1);
  expect(onChange.mock.lastCall[0]).toEqual([
    ...images.slice(1),
    expect.objectContaining({ url: 'blob:new', deleted: false }),
    { ...images[0], deleted: true },
  ]);
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('homepage/index'));
});

test('one file that is too large keeps the others out', async () => {
  jest.mocked(chooseFromAlbum).mockResolvedValue([file('a'), file('b', 60 * 1024 * 1024), file('c')]);
  await open({ images: [] });
  await pressButton('添加图片');
  await choose('从相册中选择');
  await screen.findByText('文件大小不允许超过50M');
  expect(cells()).toHaveLength(0);
});

test('who may only look opens pictures and is asked before a paper is fetched', async () => {
  await open({ images: [stored(1), stored(2, 'report.pdf')], editable: false });
  await waitFor(() => expect(cells()).toHaveLength(2));
  for (const name of ['添加图片', '移除第1张', '确定']) expect(screen.queryByRole('button', { name })).toBeNull();

  await pressButton('查看第1张');
  await userEvent.click(within(await screen.findByRole('dialog', { name: '查看图片' })).getAllByRole('button')[0]!);
  await pressButton('查看第2张');
  await screen.findByText(/^report\.pdf需下载至浏览器下载列表才能预览/);
});
