import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { CameraScanner } from '#/components/media/CameraScanner';
import { cameraPermission } from '#/components/media/cameraPermission';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { navigate } from '#/services/navigation/rootNavigation';

jest.mock('#/services/navigation/rootNavigation', () => ({ navigate: jest.fn() }));
const isGranted = jest.spyOn(cameraPermission, 'isGranted');
const request = jest.spyOn(cameraPermission, 'request');

const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }));
const onScanSuccess = jest.fn();
beforeEach(() => {
  jest.mocked(navigate).mockClear();
  render(
    <>
      <CameraScanner onScanSuccess={onScanSuccess} />
      <OverlayHost />
    </>,
  );
});

test('an allowed camera opens at once', async () => {
  await press('扫码');
  expect(navigate).toHaveBeenCalledWith('common/scan', { onBarCodeRead: onScanSuccess });
});

test('otherwise the user hears why it is needed, and may refuse', async () => {
  isGranted.mockResolvedValue(false);
  request.mockResolvedValueOnce(false);
  await press('扫码');
  await press('同意');
  expect(navigate).not.toHaveBeenCalled();
  await press('扫码');
  await press('同意');
  expect(navigate).toHaveBeenCalledTimes(1);
});

test('a camera that can’t be asked for is explained', async () => {
  isGranted.mockRejectedValueOnce(new Error());
  await press('扫码');
  await screen.findByText('相机权限异常，请检查手机相机权限是否开启');
});
