import { NavigationContext } from '@react-navigation/native';
import { render } from '@testing-library/react';
import type { ContextType } from 'react';
import { Vibration } from 'react-native';
import { refuseScans } from '#/components/overlay/Layer';
import { Toast } from '#/components/overlay/Toast';
import { Scanner } from '#/devices/scanner/Scanner';
import { playSound } from '#/devices/sound/playSound';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { turnsPass } from '#test/turns';
import { bindPlainSession } from '#test/wire';

jest.mock('#/devices/sound/playSound', () => ({ playSound: jest.fn(async () => {}) }));
jest.mock('#/components/overlay/Toast', () => ({ Toast: { info: jest.fn(), fail: jest.fn() } }));

let now = 0;
beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(performance, 'now').mockImplementation(() => now);
  bindPlainSession({ setting: { barcodeParams: { preBarcode: '2' } } });
});

async function scan(code: string, later: number) {
  now += later;
  deviceEvents.emit('onScanSuccess', code);
  await turnsPass();
}

test('every code comes clean and in its turn, and one pull of the trigger counts once', async () => {
  const codes: string[] = [];
  let finish = () => {};
  const { unmount } = render(
    <Scanner
      onSuccess={(code) => {
        codes.push(code);
        return code === 'slow' ? new Promise<void>((resolve) => (finish = resolve)) : undefined;
      }}
    />,
  );
  await scan('\u00026901234567892\r\n', 5000);
  await scan('6901234567892', 100);
  await scan('6901234567892', 250);
  await scan('slow', 100);
  for (const code of ['1', '2', '3']) await scan(code, 20);
  expect(codes).toEqual(['6901234567892', '6901234567892', 'slow']);
  finish();
  await turnsPass();
  expect(codes.slice(3)).toEqual(['1', '2', '3']);
  expect(playSound).not.toHaveBeenCalled();
  unmount();
  await scan('gone', 5000);
  expect(codes).toHaveLength(6);
  expect(Toast.fail).toHaveBeenCalledWith('当前页面不能扫码');
});

test('a question is answered before the next code is read, and what it is about keeps its turn', async () => {
  const heard = jest.fn();
  render(<Scanner onSuccess={heard} />);
  const answered = refuseScans();
  await scan('1', 5000);
  expect(Toast.fail).toHaveBeenCalledWith('请先处理当前提示，再扫码');
  expect(playSound).toHaveBeenCalledWith('scanError');
  answered();

  let asked = () => {};
  heard.mockImplementationOnce(() => {
    asked = refuseScans();
  });
  await Promise.all([scan('2', 500), scan('3', 10)]);
  expect(heard.mock.calls).toEqual([['2', '2']]);
  asked();
  await turnsPass();
  expect(heard).toHaveBeenLastCalledWith('3', '3');
});

test('a scale label names its goods with seven digits; a failing screen takes the next code', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const heard = jest.fn().mockRejectedValueOnce(new Error('nope'));
  render(<Scanner enableBarcodeParams onSuccess={heard} />);
  await scan('2123456789012', 5000);
  await scan('6901234567892', 1000);
  expect(heard.mock.calls).toEqual([
    ['2123456', '2123456789012'],
    ['6901234567892', '6901234567892'],
  ]);
});

test('codes belong to the screen on top, unless a screen asks for all', async () => {
  const [below, everywhere] = [jest.fn(), jest.fn()];
  const covered = { isFocused: () => false } as NonNullable<ContextType<typeof NavigationContext>>;
  render(
    <NavigationContext.Provider value={covered}>
      <Scanner onSuccess={below} />
      <Scanner hears={() => true} onSuccess={everywhere} />
    </NavigationContext.Provider>,
  );
  await scan('6901234567892', 5000);
  expect([below.mock.calls.length, everywhere.mock.calls.length]).toEqual([0, 1]);
});

test('a failed read is said and heard', async () => {
  const vibrate = jest.spyOn(Vibration, 'vibrate').mockImplementation();
  render(<Scanner onSuccess={() => {}} />);
  now += 5000;
  deviceEvents.emit('onScanError', '扫描失败');
  deviceEvents.emit('onScanError', '扫描失败');
  expect(Toast.info).toHaveBeenCalledTimes(1);
  await turnsPass();
  expect([vibrate.mock.calls.length, jest.mocked(playSound).mock.calls]).toEqual([1, [['scanError']]]);
  await Scanner.error(undefined, 'wtn');
  expect(playSound).toHaveBeenLastCalledWith('scanErrorWtn');
});
