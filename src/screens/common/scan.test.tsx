import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Viewfinder } from '#/devices/camera/Viewfinder';
import type { ViewfinderProps } from '#/devices/camera/Viewfinder.native';
import { addTaker } from '#/devices/scanner/scanDesk';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { scanCode } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

jest.mock('#/devices/camera/Viewfinder', () => ({ Viewfinder: jest.fn(() => null) }));

/** Returns the latest props of the camera. */
const camera = (): ViewfinderProps => jest.mocked(Viewfinder).mock.lastCall![0];
const route = () => navigationRef.getCurrentRoute()?.name;

const heard = jest.fn();
beforeEach(() => jest.clearAllMocks());

async function open(params?: object, state = {}) {
  await renderApp('common/scan', { params, state, below: ['homepage/index'] });
  await screen.findByRole('button', { name: '关闭' });
}

test('one code a visit reaches the screen below, which stands in front by then', async () => {
  await open();
  const stop = deviceEvents.listen('onScanSuccess', (code) => heard(code, route()));
  camera().onDetect({ symbology: 'ean13', text: '' });
  camera().onDetect({ symbology: 'ean13', text: '0012345678905' });
  camera().onDetect({ symbology: 'ean13', text: '6901234567892' });
  expect(heard).not.toHaveBeenCalled();
  await waitFor(() => expect(heard.mock.calls).toEqual([['012345678905', 'homepage/index']]));
  stop();
});

test('a reader is heard while the camera is open, and its code reaches the screen below', async () => {
  await open();
  const below = jest.fn();
  const leave = addTaker({
    isInFront: () => route() === 'homepage/index',
    isAskedFor: () => false,
    isBusy: () => false,
    push: below,
  });
  await scanCode('6901234567892');
  await waitFor(() => expect(below.mock.calls).toEqual([['6901234567892']]));
  leave();
});

test.each([
  ['upc_a', '012345678905'],
  ['ean13', '012345678905'],
  ['ean13', '0012345678905 05'],
])('who asked gets the code of the goods alone: %s %s', async (symbology, text) => {
  const onBarCodeRead = jest.fn();
  const stop = deviceEvents.listen('onScanSuccess', heard);
  await open({ onBarCodeRead });
  camera().onDetect({ symbology, text });
  await waitFor(() => expect(onBarCodeRead).toHaveBeenCalledWith('012345678905'));
  expect(heard).not.toHaveBeenCalled();
  stop();
});

test('QR codes are read as the user has set it; a refused camera is explained, and closing hands nothing over', async () => {
  const onBarCodeRead = jest.fn();
  await open({ onBarCodeRead }, { preferences: { enableScanQRcode: false } });
  expect(camera().symbologies).toContain('ean13');
  expect(camera().symbologies).not.toContain('qr');

  camera().onRefused();
  await screen.findByText('请开启相机权限');
  const { onDetect } = camera();
  await userEvent.click(screen.getByRole('button', { name: '关闭' }));
  expect(route()).toBe('homepage/index');
  onDetect({ symbology: 'code128', text: 'late' });
  await turnsPass();
  expect(onBarCodeRead).not.toHaveBeenCalled();
});
