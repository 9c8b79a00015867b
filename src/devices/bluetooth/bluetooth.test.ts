import { DeviceReports } from '#/devices/bluetooth/DeviceReports';
import { type BleService, type BluetoothPlatform, inPackets, type SerialService } from '#/devices/bluetooth/platform';
import { serialOverBle } from '#/devices/bluetooth/serialOverBle';
import { webBle } from '#/devices/bluetooth/webBle';
import { deviceMessageOf } from '#/devices/deviceMessage';
import { turnsPass } from '#test/turns';

/** A serial line that records its events. */
const log: string[] = [];
let outOfReach = '';
let open = '';
let packetsLeft = Number.POSITIVE_INFINITY;
const serial: Partial<SerialService> = {
  isEnabled: async () => true,
  isConnected: async () => open !== '',
  connect: async (id) => {
    log.push(`connect ${id}`);
    // A Low Energy device is connected before it lists its services.
    open = id;
    if (id === outOfReach) throw new Error('out of reach');
  },
  disconnect: async () => {
    open = '';
  },
  write: async (bytes) => {
    log.push(`write ${bytes.length} to ${open}`);
    const endOfPaper = Object.assign(new Error('Unable to write to device, due to: Broken pipe'), {
      code: 'WRITE_FAILED',
    });
    let sent = 0;
    await inPackets(
      bytes,
      async () => {
        if (sent++ === packetsLeft) throw endOfPaper;
      },
      4,
    );
  },
  onConnect: () => ({ remove() {} }),
  onData: () => ({ remove() {} }),
};
let firstTry = true;
const ble = {
  start: async () => void log.push('start'),
  connect: async (id: string) => {
    log.push(`ble ${id}`);
    if (firstTry) {
      firstTry = false;
      throw new Error('not yet');
    }
  },
  retrieveServices: async (id: string) => ({
    id,
    services: [],
    characteristics: [{ service: 'FF00', characteristic: 'FF02', properties: ['Write'] }],
  }),
  write: async (id: string, _: string, __: string, bytes: number[]) => {
    log.push(`${id} begins ${bytes}`);
    await turnsPass();
    log.push(`${id} ends ${bytes}`);
  },
};
jest.mock('#/devices/bluetooth/bluetoothPlatform', () => ({
  get bluetoothPlatform() {
    return { serial, ble } as unknown as BluetoothPlatform;
  },
}));

const { bluetoothSerialPort: port } = jest.requireActual('#/devices/bluetooth/bluetoothSerialPort');
const { bleTransport } = jest.requireActual('#/devices/bluetooth/bleTransport');
const { classicTransport } = jest.requireActual('#/devices/bluetooth/classicTransport');
const { sendLabels } = jest.requireActual('#/devices/labels/sendLabels');
const { keepLine } = jest.requireActual('#/devices/scale/scaleLine');

beforeEach(() => log.splice(0));

test('printers and the scale share the line: jobs queue, and the scale gets it back', async () => {
  await port.stay('scale');
  const write = await port.getWriter('labels');
  expect(port.leadsTo('scale')).toBe(false);
  await Promise.all([write('苹果'), port.send('receipts', [1, 2, 3])]);
  expect(await port.holds('scale')).toBe(true);
  expect(log).toEqual([
    'connect scale',
    'connect labels',
    'write 4 to labels',
    'connect receipts',
    'write 3 to receipts',
    'connect scale',
  ]);
  // Removing the printer leaves the scale connected.
  await classicTransport.disconnect('labels');
  expect(await port.holds('scale')).toBe(true);
});

test('a printer out of reach fails its own job, and the scale is connected again', async () => {
  outOfReach = 'receipts';
  await expect(port.send('receipts', [1])).rejects.toThrow('out of reach');
  expect(await port.holds('scale')).toBe(true);
  expect(log).toEqual(['connect receipts', 'connect scale']);
});

test.each([
  [{ name: 'BleError', errorCode: 102, message: 'BluetoothLE is powered off' }, '请先打开蓝牙'],
  [
    { name: 'BleError', errorCode: 201, message: 'Device AB:CD was disconnected' },
    '设备没有响应，请确认已开机并在附近',
  ],
  [Object.assign(new Error('Connection to AB:CD failed.'), { code: 'CONNECTION_FAILED' }), /^设备没有响应/],
  [new Error('设备不可用'), '设备不可用'],
])('a device that fails with %o is told of in words for the user', (error, words) => {
  expect(deviceMessageOf(error)).toEqual(typeof words === 'string' ? words : expect.stringMatching(words));
});

test.each([
  [0, ['AAAA', 'BBBB'], /^设备没有响应，请确认已开机并在附近$/],
  [2, ['AAAA', 'BBBB', 'CCCC'], /共3种商品，已打印前2种/],
  [1, ['AAAABBBB'], /已有部分内容打印在纸上/],
])('after %i packets the printer is gone, and the user learns what is on paper', async (packets, labels, words) => {
  jest.spyOn(console, 'warn').mockImplementation();
  packetsLeft = packets;
  await expect(sendLabels('labels', labels)).rejects.toThrow(words);
  packetsLeft = Number.POSITIVE_INFINITY;
});

test('the first Low Energy connection of a run is tried twice, later ones once', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await expect(bleTransport.connect('a')).resolves.toBe(true);
  expect(log).toEqual(['start', 'ble a', 'ble a']);
  firstTry = true;
  await expect(bleTransport.connect('b')).rejects.toThrow('not yet');
});

test('a job for a Low Energy printer waits for the one before, and for no other printer', async () => {
  await Promise.all([bleTransport.send('a', [1]), bleTransport.send('a', [2]), bleTransport.send('b', [3])]);
  const written = log.filter((entry) => !entry.startsWith('ble'));
  expect(written.filter((entry) => entry.startsWith('a'))).toEqual([
    'a begins 1',
    'a ends 1',
    'a begins 2',
    'a ends 2',
  ]);
  expect(written.indexOf('b begins 3')).toBeLessThan(written.indexOf('a begins 2'));
});

test('a scale is heard of when it is lost and when it is back, and a printer that borrows the line is no loss', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation();
  const told: boolean[] = [];
  outOfReach = '';
  await port.stay('scale');
  const watch = keepLine('scale', (isConnected: boolean) => told.push(isConnected));
  await port.getWriter('labels');
  await jest.advanceTimersByTimeAsync(3000);
  expect(told).toEqual([]);
  [open, outOfReach] = ['', 'scale'];
  await jest.advanceTimersByTimeAsync(9000);
  expect(told).toEqual([false]);
  outOfReach = '';
  await jest.advanceTimersByTimeAsync(3000);
  expect(told).toEqual([false, true]);
  watch.remove();
  port.leave('scale');
  jest.useRealTimers();
});

test('a line over Low Energy leads to the scale in the device, not to its battery, and is gone when the device is', async () => {
  let isOn = true;
  const place = (service: string, characteristic: string, ...properties: string[]) => ({
    service,
    characteristic,
    properties,
  });
  const characteristics = [
    place('180F', '2A19', 'Write', 'Notify'),
    place('FFF0', 'FFF1', 'Notify'),
    place('FFF0', 'FFF2', 'Write'),
  ];
  const scale = serialOverBle({
    start: async () => {},
    connect: async () => {},
    isConnected: async () => isOn,
    retrieveServices: async (id: string) => ({ id, services: ['180F', 'FFF0'], characteristics }),
    notify: async (_: string, __: string, characteristic: string) => {
      log.push(`hear ${characteristic}`);
      return { remove() {} };
    },
    write: async (_: string, __: string, characteristic: string) => void log.push(`write to ${characteristic}`),
  } as unknown as BleService);
  await scale.connect('a');
  await scale.write([27, 1, 1]);
  expect(log).toEqual(['hear FFF1', 'write to FFF2']);
  expect(await scale.isConnected()).toBe(true);
  isOn = false;
  expect(await scale.isConnected()).toBe(false);
});

test('a scale that never confirms what it is asked is asked all the same', async () => {
  const written: string[] = [];
  const own = { service: 'FFE0', characteristic: 'FFE1', properties: ['WriteWithoutResponse', 'Notify'] };
  const scale = serialOverBle({
    ...ble,
    connect: async () => {},
    retrieveServices: async (id: string) => ({ id, services: ['FFE0'], characteristics: [own] }),
    notify: async () => ({ remove() {} }),
    write: async (_: string, service: string, characteristic: string) => void written.push(service + characteristic),
  } as unknown as BleService);
  await scale.connect('a');
  await scale.write([27, 1, 1]);
  expect(written).toEqual(['FFE0FFE1']);
});

test.each([
  [{ write: true, writeWithoutResponse: true }, [180, 20]],
  [{ write: false, writeWithoutResponse: true }, Array(10).fill(20)],
])('a device that confirms nothing gets no more at once than it can take: %j', async (properties, packets) => {
  const sent: number[] = [];
  const take = async ({ length }: Uint8Array) => void sent.push(length);
  const place = { uuid: 'ffe1', properties, writeValueWithResponse: take, writeValueWithoutResponse: take };
  const service = { uuid: 'ffe0', getCharacteristics: async () => [place] };
  const printer = { id: `${packets.length}`, gatt: { getPrimaryServices: async () => [service] } };
  Object.assign(navigator, { bluetooth: { getDevices: async () => [printer] } });
  await webBle.write(printer.id, 'FFE0', 'FFE1', Array(200).fill(0));
  expect(sent).toEqual(packets);
});

test('a device that the browser has forgotten can still be let go', async () => {
  await expect(webBle.disconnect('gone')).resolves.toBeUndefined();
});

test('reports are cut where the delimiter arrives, however the bytes come in', () => {
  const reports = new DeviceReports();
  const heard: string[] = [];
  reports.delimiter = '\r\n';
  reports.listeners.add((report) => heard.push(report));
  for (const part of ['ST,  1.2', '34kg\r', '\nST', ',  2.000kg\r\n\r\nUS']) reports.receive(part);
  expect(heard).toEqual(['ST,  1.234kg', 'ST,  2.000kg', '']);
  expect(reports.take()).toBe('US');
});
