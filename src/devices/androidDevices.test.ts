import { bluetoothPlatform } from '#/devices/bluetooth/bluetoothPlatform.android';
import { withWordedFailures } from '#/devices/deviceMessage';
import { terminalPrinter } from '#/devices/printing/terminalPrinter.android';
import { speakChinese } from '#test/wire';

/** The connected device, and the printer inside the terminal. */
const mockDevice = { isThere: true, said: '', state: 1, answer: '0 OK' as unknown };
const mockPrepare = jest.fn(async () => true);
const mockSay = async <Answer>(answer: Answer): Promise<Answer> => {
  if (mockDevice.isThere) return answer;
  throw Object.assign(new Error('Not connected'), { code: 'NOT_CURRENTLY_CONNECTED' });
};

jest.mock('#/devices/bluetooth/phoneBle', () => ({ phoneBle: {} }));
jest.mock('react-native-bluetooth-classic', () => ({
  connectToDevice: async () => ({
    onDataReceived() {
      if (!mockDevice.isThere) throw new Error('The app has ended');
    },
  }),
  isDeviceConnected: async () => mockDevice.isThere,
  writeToDevice: () => mockSay(true),
  availableFromDevice: () => mockSay(0),
  readFromDevice: () => mockSay(mockDevice.said),
  requestBluetoothEnabled: async () => {
    throw Object.assign(new Error('User did not enable Bluetooth'), { code: 'EUNSPECIFIED' });
  },
}));
jest.mock('@mitsuharu/react-native-sunmi-printer-library', () => ({
  prepare: () => mockPrepare(),
  getPrinterState: async () => ({ value: mockDevice.state, description: '' }),
  enterPrinterBuffer: async () => true,
  sendRAWData: async () => true,
  exitPrinterBuffer: async () => mockDevice.answer,
}));

const line = withWordedFailures(bluetoothPlatform.serial);

beforeEach(() => {
  speakChinese();
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  Object.assign(mockDevice, { isThere: true, said: '', state: 1, answer: '0 OK' });
});
afterEach(() => jest.useRealTimers());

test.each([
  ['stays', 9000, 'printed'],
  ['is lost at once', 0, '设备没有响应，请确认已开机并在附近'],
  ['is lost on the way', 1500, expect.stringContaining('已有部分内容打印在纸上')],
])('a job is printed when the phone has sent all of it: the line %s', async (_, loss, outcome) => {
  await line.connect('printer');
  const end = jest.fn();
  line.write(Array(2000).fill(65)).then(
    () => end('printed'),
    ({ message }) => end(message),
  );
  setTimeout(() => Object.assign(mockDevice, { isThere: false }), loss);
  await jest.advanceTimersByTimeAsync(200);
  expect(end).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(2000);
  expect(end).toHaveBeenCalledWith(outcome);
});

test('a scale is heard while its line holds; one that drops it at once is looked for again', async () => {
  const heard: string[] = [];
  await line.setDelimiter('\r\n');
  const subscription = line.onData((report) => heard.push(report));
  await line.connect('scale');
  mockDevice.said = '1.5kg\r\n';
  await jest.advanceTimersByTimeAsync(100);
  mockDevice.isThere = false;
  await line.connect('scale');
  await jest.advanceTimersByTimeAsync(1000);
  expect(heard).toEqual(['1.5kg']);
  expect(await line.isConnected()).toBe(false);
  subscription.remove();
});

test('whoever leaves Bluetooth off is told to switch it on', async () => {
  await expect(line.enable()).rejects.toThrow('请先打开蓝牙');
});

test.each([
  ['the whole document', {}, undefined],
  ['no paper', { state: 4 }, '打印中断，请检查打印纸，并核对已打印的内容'],
  ['a lid opened on the way', { answer: '1 failed' }, '打印中断，请检查打印纸，并核对已打印的内容'],
])('the printer inside a terminal: %s', async (_, printer, failure) => {
  Object.assign(mockDevice, printer);
  const message = await terminalPrinter.write([1, 2]).catch((error) => error.message);
  expect(message).toBe(failure);
});

test('the printer inside a terminal is connected once, and again after a failure', async () => {
  await terminalPrinter.write([1]).catch(() => {});
  await terminalPrinter.write([1]);
  mockPrepare.mockClear();
  await terminalPrinter.write([1]);
  expect(mockPrepare).not.toHaveBeenCalled();
  mockDevice.state = 4;
  await expect(terminalPrinter.write([1])).rejects.toThrow();
  mockDevice.state = 1;
  await terminalPrinter.write([1]);
  expect(mockPrepare).toHaveBeenCalledTimes(1);
});
