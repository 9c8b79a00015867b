import { Platform } from 'react-native';
import {
  type BleError,
  BleErrorCode,
  BleManager,
  type Device,
  type Characteristic as PlxCharacteristic,
  State,
} from 'react-native-ble-plx';
import RNBluetoothClassic from 'react-native-bluetooth-classic';
import { DeviceReports } from '#/devices/bluetooth/DeviceReports';
import {
  type BleService,
  type BluetoothPlatform,
  type Characteristic,
  type FoundDevice,
  inPackets,
  isUnusable,
  Listeners,
  PACKET,
  type SerialService,
} from '#/devices/bluetooth/platform';
import { serialOverBle } from '#/devices/bluetooth/serialOverBle';
import { $t } from '#/services/text/intl';

const toBase64 = (bytes: number[]): string => btoa(String.fromCharCode(...bytes));
const fromBase64 = (text: string): number[] => Array.from(atob(text), (character) => character.charCodeAt(0));

const BASE = '-0000-1000-8000-00805f9b34fb';
const short = (uuid: string): string => (uuid.endsWith(BASE) ? uuid.slice(4, 8) : uuid).toUpperCase();
const long = (uuid: string): string => (uuid.length === 4 ? `0000${uuid}${BASE}` : uuid).toLowerCase();

/** iOS itself never gives up on a device that is out of reach. */
const PATIENCE = 15_000;

let manager: BleManager;
let ready: Promise<void> | undefined;

/** Just made, the module doesn't know whether Bluetooth is on, and refuses everything for a moment. */
const wake = () =>
  new Promise<void>((resolve) => {
    manager = new BleManager();
    const subscription = manager.onStateChange((state) => {
      if (state === State.Unknown) return;
      subscription.remove();
      resolve();
    }, true);
  });

const OBSTACLES = (): Partial<Record<BleErrorCode, string>> => ({
  [BleErrorCode.BluetoothUnsupported]: $t({ defaultMessage: '当前设备不支持蓝牙' }),
  [BleErrorCode.BluetoothUnauthorized]: $t({ defaultMessage: '请前往设置允许使用蓝牙' }),
  [BleErrorCode.BluetoothPoweredOff]: $t({ defaultMessage: '请先打开蓝牙' }),
  [BleErrorCode.LocationServicesDisabled]: $t({ defaultMessage: '请先打开定位服务' }),
});

const found = new Listeners<FoundDevice>();
const stopped = new Listeners<void>();
let scanEnd: ReturnType<typeof setTimeout> | undefined;

const described = (each: PlxCharacteristic): Characteristic => ({
  service: short(each.serviceUUID),
  characteristic: short(each.uuid),
  properties: [
    ...(each.isWritableWithResponse ? ['Write'] : []),
    ...(each.isWritableWithoutResponse ? ['WriteWithoutResponse'] : []),
    ...(each.isNotifiable ? ['Notify'] : []),
  ],
});

const ble: BleService = {
  start() {
    ready ??= wake();
    return ready;
  },
  scan: (seconds) =>
    new Promise((resolve, reject) => {
      clearTimeout(scanEnd);
      scanEnd = setTimeout(() => ble.stopScan().then(resolve, reject), seconds * 1000);
      // What stands in the way is reported after the start, in the place of a device.
      const fail = (error: BleError) => {
        reject(new Error(OBSTACLES()[error.errorCode] ?? error.message));
        void ble.stopScan();
      };
      const hear = (error: BleError | null, device: Device | null) => {
        if (error) return fail(error);
        resolve();
        if (device) found.emit({ id: device.id, name: device.name ?? device.localName ?? '' });
      };
      manager.startDeviceScan(null, { allowDuplicates: true }, hear).catch(fail);
    }),
  async stopScan() {
    clearTimeout(scanEnd);
    await manager?.stopDeviceScan();
    stopped.emit();
  },
  onDiscover: (handler) => found.add(handler),
  onStopScan: (handler) => stopped.add(handler),
  isConnected: async (id) => !!(await manager?.isDeviceConnected(id)),
  async connect(id) {
    if (await ble.isConnected(id)) return;
    // The phone asks for larger packets; three bytes of each are the protocol's own.
    await manager.connectToDevice(id, { requestMTU: PACKET + 3, timeout: PATIENCE });
  },
  async disconnect(id) {
    if (await ble.isConnected(id)) await manager.cancelDeviceConnection(id);
  },
  async retrieveServices(id) {
    await manager.discoverAllServicesAndCharacteristicsForDevice(id);
    const services = await manager.servicesForDevice(id);
    const lists = await Promise.all(services.map((service) => service.characteristics()));
    return { id, services: services.map(({ uuid }) => short(uuid)), characteristics: lists.flat().map(described) };
  },
  async write(id, service, characteristic, bytes) {
    const places = await manager.characteristicsForDevice(id, long(service));
    const target = places.find(({ uuid }) => short(uuid) === characteristic) ?? isUnusable();
    await inPackets(bytes, (packet) =>
      target.isWritableWithResponse
        ? target.writeWithResponse(toBase64(packet))
        : target.writeWithoutResponse(toBase64(packet)),
    );
  },
  notify: async (id, service, characteristic, handler) =>
    manager.monitorCharacteristicForDevice(id, long(service), long(characteristic), (_, update) => {
      if (update?.value) handler(fromBase64(update.value));
    }),
};

const connected = new Listeners<void>();
const reports = new DeviceReports();
let line: { address: string; stop: () => void } | undefined;

const classicSerial: SerialService = {
  isEnabled: () => RNBluetoothClassic.isBluetoothEnabled(),
  async enable() {
    await RNBluetoothClassic.requestBluetoothEnabled();
  },
  pairedDevices: async () =>
    (await RNBluetoothClassic.getBondedDevices()).map(({ address, name }) => ({ id: address, name })),
  isConnected: async () => !!line && RNBluetoothClassic.isDeviceConnected(line.address),
  async connect(id) {
    // Without a delimiter of its own the module hands over whatever arrives; the reports are cut here.
    const device = await RNBluetoothClassic.connectToDevice(id, { delimiter: '', charset: 'ISO-8859-1' });
    reports.take();
    const subscription = device.onDataReceived(({ data }) => reports.receive(String(data)));
    line = { address: id, stop: () => subscription.remove() };
    connected.emit();
  },
  async disconnect() {
    if (!line) return;
    const { address, stop } = line;
    line = undefined;
    stop();
    if (await RNBluetoothClassic.isDeviceConnected(address)) await RNBluetoothClassic.disconnectFromDevice(address);
  },
  async write(bytes) {
    if (line) await RNBluetoothClassic.writeToDevice(line.address, toBase64(bytes), 'base64');
  },
  async setDelimiter(delimiter) {
    reports.delimiter = delimiter;
  },
  onConnect: (handler) => connected.add(handler),
  onData: (handler) => reports.listeners.add(handler),
  readBuffered: async () => reports.take(),
};

/** Android speaks classic Bluetooth; iOS reaches the same devices over Low Energy. */
export const bluetoothPlatform: BluetoothPlatform = {
  ble,
  serial: Platform.OS === 'android' ? classicSerial : serialOverBle(ble),
};
