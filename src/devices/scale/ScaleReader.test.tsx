import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { bluetoothSerialPort } from '#/devices/bluetooth/bluetoothSerialPort';
import { ScaleReader } from '#/devices/scale/ScaleReader';
import { bindPlainSession } from '#test/wire';

let mockIsOn = true;
const mockAsk = jest.fn().mockRejectedValue(new Error('refused'));
jest.mock('#/devices/bluetooth/bluetoothPlatform', () => ({
  bluetoothPlatform: {
    serial: {
      isEnabled: async () => mockIsOn,
      enable: () => mockAsk(),
      setDelimiter: async () => {},
      onData: () => ({ remove() {} }),
    },
  },
}));

/** Opens a screen that weighs, and lets some seconds pass. */
async function weigh(seconds: number) {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const store = bindPlainSession({
    preferences: { enableScale: true, scale: { id: 'scale', name: '电子秤' }, scaleType: '台衡' },
  });
  const { unmount } = render(
    <Provider store={store as never}>
      <ScaleReader />
    </Provider>,
  );
  await act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
  unmount();
}

test('a user who refuses to switch Bluetooth on is asked once', async () => {
  mockIsOn = false;
  await weigh(10);
  mockIsOn = true;
  expect(mockAsk).toHaveBeenCalledTimes(1);
});

test('a scale that is switched on after its screen has opened is connected', async () => {
  const connect = jest.spyOn(bluetoothSerialPort, 'stay').mockRejectedValueOnce(new Error('off')).mockResolvedValue();
  jest.spyOn(bluetoothSerialPort, 'holds').mockResolvedValue(false);
  await weigh(3.5);
  expect(connect).toHaveBeenCalledTimes(2);
});
