import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { bluetoothSerialPort } from '#/devices/bluetooth/bluetoothSerialPort';
import { ScaleReader } from '#/devices/scale/ScaleReader';
import { bindPlainSession } from '#test/wire';

test('a scale that is switched on after its screen has opened is connected', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const connect = jest.spyOn(bluetoothSerialPort, 'stay').mockRejectedValueOnce(new Error('off')).mockResolvedValue();
  jest.spyOn(bluetoothSerialPort, 'holds').mockResolvedValue(false);
  const store = bindPlainSession({
    preferences: { enableScale: true, scale: { id: 'scale', name: '电子秤' }, scaleType: '台衡' },
  });
  const { unmount } = render(
    <Provider store={store as never}>
      <ScaleReader />
    </Provider>,
  );
  await act(() => jest.advanceTimersByTimeAsync(3500));
  expect(connect).toHaveBeenCalledTimes(2);
  unmount();
});
