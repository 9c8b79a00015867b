import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { savePicture } from '#/components/media/savePicture';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { ShareModal } from '#/components/overlay/ShareModal';
import { systemSettingRead } from '#/services/mall/mallSettings';
import { uploadMallImages } from '#/services/mall/zorvaneMallService';
import {
  readShareCodeUrlService,
  readShareCodeVersionService,
  resourceWatermark,
} from '#/services/mall/zorvaneShareService';

jest.mock('#/services/mall/zorvaneShareService', () => ({
  readShareCodeUrlService: jest.fn(),
  readShareCodeVersionService: jest.fn(),
  resourceWatermark: jest.fn(),
}));
jest.mock('#/services/mall/mallSettings', () => ({ systemSettingRead: jest.fn() }));
jest.mock('#/services/mall/zorvaneMallService', () => ({ uploadMallImages: jest.fn() }));
jest.mock('#/components/media/savePicture', () => ({ savePicture: jest.fn() }));

const answer = <Result,>(result: Result) => ({ code: 0, result });

beforeEach(() => {
  jest.mocked(readShareCodeUrlService).mockResolvedValue(answer('https://code'));
  jest.mocked(readShareCodeVersionService).mockResolvedValue(answer({ version: '24.11.2501' }));
});

const show = (props: Partial<React.ComponentProps<typeof ShareModal>> = {}) =>
  render(
    <>
      <ShareModal visible changeVisible={() => {}} lowestMpVersion="23.01.1001" {...props} />
      <OverlayHost />
    </>,
  );
const picture = async () => {
  fireEvent.click(await screen.findByRole('button', { name: '保存至相册' }));
  return jest.mocked(savePicture).mock.lastCall?.[0];
};

test('shows the code itself where the mall has no poster', async () => {
  jest.mocked(systemSettingRead).mockResolvedValue({ self_shipped_order_settings: { image_url: '' } });
  show({ systemSetting: true, mpPath: 'id=1' });
  expect(await picture()).toBe('https://code');
  expect(readShareCodeUrlService).toHaveBeenCalledWith({ page: 'pages/home/index', query: 'id=1' });
  expect(uploadMallImages).not.toHaveBeenCalled();
});

test('lays the code over the poster on the first opening already', async () => {
  jest.mocked(systemSettingRead).mockResolvedValue({
    self_shipped_order_settings: { image_url: 'https://poster', watermark_details: [{ image_watermark: true }] },
  });
  jest.mocked(uploadMallImages).mockResolvedValue(['https://stored']);
  let compose = () => {};
  jest.mocked(resourceWatermark).mockReturnValue(
    new Promise((resolve) => {
      compose = () => resolve(answer('https://composed'));
    }),
  );
  show({ systemSetting: true });
  await screen.findByText('请稍等');
  compose();
  expect(await picture()).toBe('https://composed');
  expect(jest.mocked(resourceWatermark).mock.lastCall?.[0].watermark_details).toEqual([
    { image_watermark: true, watermark_url: 'https://stored' },
  ]);
});

test('says which version the page needs', async () => {
  jest.mocked(readShareCodeVersionService).mockResolvedValue(answer({ version: '23.1' }));
  show();
  expect(await screen.findByText(/版本过低\(需23\.01\.1001或以上\)/)).toBeTruthy();
});

test('a failed read says why', async () => {
  jest.mocked(readShareCodeUrlService).mockRejectedValue(new Error('未开通微商城'));
  show();
  await waitFor(() => expect(screen.getByText('未开通微商城')).toBeTruthy());
});

test('never shows the code of another page', async () => {
  const dialog = (mpPath: string, visible = true) => (
    <>
      <ShareModal visible={visible} changeVisible={() => {}} lowestMpVersion="23.01.1001" mpPath={mpPath} />
      <OverlayHost />
    </>
  );
  const { rerender } = render(dialog('id=1'));
  await screen.findByRole('button', { name: '保存至相册' });
  rerender(dialog('id=1', false));
  jest.mocked(readShareCodeUrlService).mockRejectedValue(new Error('网络连接异常'));
  rerender(dialog('id=2'));
  expect(await screen.findByText(/版本过低/)).toBeTruthy();
});
