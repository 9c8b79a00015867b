import {
  type BleService,
  type Characteristic,
  type FoundDevice,
  inPackets,
  isUnusable,
  Listeners,
  short,
  UNCONFIRMED_PACKET,
} from '#/devices/bluetooth/platform';
import { $t } from '#/services/text/intl';

/** The used part of Web Bluetooth, which TypeScript's own library doesn't describe. */
interface WebCharacteristic extends EventTarget {
  uuid: string;
  value?: DataView;
  properties: { write: boolean; writeWithoutResponse: boolean; notify: boolean };
  writeValueWithResponse: (bytes: Uint8Array) => Promise<void>;
  writeValueWithoutResponse: (bytes: Uint8Array) => Promise<void>;
  startNotifications: () => Promise<WebCharacteristic>;
  stopNotifications: () => Promise<WebCharacteristic>;
}
interface WebService {
  uuid: string;
  getCharacteristics: () => Promise<WebCharacteristic[]>;
}
interface WebDevice {
  id: string;
  name?: string;
  gatt: {
    connected: boolean;
    connect: () => Promise<unknown>;
    disconnect: () => void;
    getPrimaryServices: () => Promise<WebService[]>;
  };
}
interface WebBluetooth {
  requestDevice: (options: { acceptAllDevices: true; optionalServices: (number | string)[] }) => Promise<WebDevice>;
  getDevices?: () => Promise<WebDevice[]>;
  getAvailability?: () => Promise<boolean>;
}

/** Pages must name the services that they use. These are the ones of common printers and scales. */
const SERVICES = [
  0xfff0,
  0x18f0,
  0xffe0,
  0xff00,
  0xae30,
  '49535343-fe7d-4ae5-8fa9-9fafd205e455',
  'e7810a71-73ae-499d-8c15-faa9aef0c3f2',
];

const found = new Listeners<FoundDevice>();
const stopped = new Listeners<void>();
const devices = new Map<string, WebDevice>();

function browserBluetooth(): WebBluetooth {
  const { bluetooth } = navigator as unknown as { bluetooth?: WebBluetooth };
  if (!bluetooth) throw new Error($t({ defaultMessage: '当前浏览器不支持蓝牙' }));
  return bluetooth;
}

async function deviceOf(id: string): Promise<WebDevice> {
  if (!devices.has(id))
    for (const device of (await browserBluetooth().getDevices?.()) ?? []) devices.set(device.id, device);
  const device = devices.get(id);
  if (!device) throw new Error($t({ defaultMessage: '请重新搜索并选择蓝牙设备' }));
  return device;
}

async function characteristicsOf(id: string): Promise<{ service: string; own: WebCharacteristic }[]> {
  const services = await (await deviceOf(id)).gatt.getPrimaryServices();
  const lists = await Promise.all(
    services.map(async (service) =>
      (await service.getCharacteristics()).map((own) => ({ service: short(service.uuid), own })),
    ),
  );
  return lists.flat();
}

async function characteristicOf(id: string, service: string, characteristic: string): Promise<WebCharacteristic> {
  const all = await characteristicsOf(id);
  const match = all.find(({ service: in_, own }) => in_ === service && short(own.uuid) === characteristic);
  return match?.own ?? isUnusable();
}

const named = ({ write, writeWithoutResponse, notify }: WebCharacteristic['properties']): string[] => [
  ...(write ? ['Write'] : []),
  ...(writeWithoutResponse ? ['WriteWithoutResponse'] : []),
  ...(notify ? ['Notify'] : []),
];

/** Low Energy in browsers, which let the user choose the device in their own window. */
export const webBle: BleService = {
  start: async () => void browserBluetooth(),
  async scan() {
    const bluetooth = browserBluetooth();
    try {
      if ((await bluetooth.getAvailability?.()) === false) throw new Error($t({ defaultMessage: '请先打开蓝牙' }));
      const device = await bluetooth.requestDevice({ acceptAllDevices: true, optionalServices: SERVICES });
      devices.set(device.id, device);
      found.emit({ id: device.id, name: device.name ?? '' });
    } catch (error) {
      // Closing the browser's window isn't an error.
      if ((error as Error).name !== 'NotFoundError') throw error;
    } finally {
      stopped.emit();
    }
  },
  stopScan: async () => {},
  onDiscover: (handler) => found.add(handler),
  onStopScan: (handler) => stopped.add(handler),
  isConnected: async (id) => devices.get(id)?.gatt.connected ?? false,
  async connect(id) {
    const { gatt } = await deviceOf(id);
    if (!gatt.connected) await gatt.connect();
  },
  disconnect: async (id) => devices.get(id)?.gatt.disconnect(),
  async retrieveServices(id) {
    const all = await characteristicsOf(id);
    const characteristics = all.map(
      ({ service, own }): Characteristic => ({
        service,
        characteristic: short(own.uuid),
        properties: named(own.properties),
      }),
    );
    return { id, services: [...new Set(all.map(({ service }) => service))], characteristics };
  },
  async write(id, service, characteristic, bytes) {
    const target = await characteristicOf(id, service, characteristic);
    await (target.properties.write
      ? inPackets(bytes, (packet) => target.writeValueWithResponse(Uint8Array.from(packet)))
      : inPackets(bytes, (packet) => target.writeValueWithoutResponse(Uint8Array.from(packet)), UNCONFIRMED_PACKET));
  },
  async notify(id, service, characteristic, handler) {
    const source = await characteristicOf(id, service, characteristic);
    const hear = () => {
      const { value } = source;
      if (value) handler([...new Uint8Array(value.buffer, value.byteOffset, value.byteLength)]);
    };
    source.addEventListener('characteristicvaluechanged', hear);
    await source.startNotifications();
    return {
      remove() {
        source.removeEventListener('characteristicvaluechanged', hear);
        source.stopNotifications().catch(() => {});
      },
    };
  },
};
