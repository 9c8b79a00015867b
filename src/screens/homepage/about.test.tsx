import { fireEvent, screen, waitFor } from '@testing-library/react';
import { handleDownload } from '#/components/web/downloadPackage';
import { findUpdate, type UpdateInfo } from '#/screens/homepage/findUpdate';
import { renderApp } from '#test/renderApp';

jest.mock('#/screens/homepage/findUpdate', () => ({ findUpdate: jest.fn() }));
jest.mock('#/components/web/downloadPackage', () => ({ handleDownload: jest.fn(async () => {}) }));

async function openWith(info: UpdateInfo) {
  jest.mocked(findUpdate).mockResolvedValue(info);
  await renderApp('homepage/about');
}
const update = () => screen.findByRole('button', { name: /^更新/ });
const agree = async () => fireEvent.click(await screen.findByRole('button', { name: '确定' }));

test.each([
  [undefined, '已是最新版本'],
  [false, '检查更新失败，请稍后再试'],
] as const)('%p found reads %s, and a press does nothing', async (info, text) => {
  await openWith(info);
  await screen.findByText(text);
  fireEvent.click(await update());
  expect(screen.queryByRole('button', { name: '确定' })).toBeNull();
  expect(screen.queryByText('全量更新')).toBeNull();
});

test('newer scripts are downloaded and installed when the user agrees; a failure is told', async () => {
  const install = jest.fn(async () => {});
  const download = jest.fn(async () => ({ install }));
  await openWith({ download });
  await screen.findByText('有更新可用');
  fireEvent.click(await update());
  await screen.findByText('是否立即更新');
  await agree();
  await waitFor(() => expect(install).toHaveBeenCalledWith('immediate'));

  download.mockRejectedValue(new Error('空间不足'));
  await waitFor(() => expect(screen.queryByText('是否立即更新')).toBeNull());
  fireEvent.click(await update());
  await agree();
  await screen.findByText('空间不足');
  await waitFor(() => expect(screen.queryByText('下载更新中')).toBeNull());
});

test('a release that needs a new package leads to that', async () => {
  await openWith({});
  await screen.findByText('有更新可用');
  fireEvent.click(await update());
  await screen.findByText('请前往下载新的应用版本');
  await agree();
  await waitFor(() => expect(handleDownload).toHaveBeenCalled());
});
