import {
  type BleError,
  BleManager,
  type Device,
  type Characteristic as PlxCharacteristic,
  State,
} from 'react-native-ble-plx';
import { fromBase64, toBase64 } from '#/devices/bluetooth/base64';
import {
  type BleService,
  type Characteristic,
  type FoundDevice,
  inPackets,
  isUnusable,
  Listeners,
  long,
  PACKET,
  short,
  UNCONFIRMED_PACKET,
} from '#/devices/bluetooth/platform';

/** The time limit of a connection in milliseconds. iOS itself has none. */
const PATIENCE = 15_000;

let manager: BleManager;
let ready: Promise<void> | undefined;

/** Waits until the new module knows whether Bluetooth is on. Before that it refuses all calls. */
const wake = () =>
  new Promise<void>((resolve) => {
    manager = new BleManager();
    const subscription = manager.onStateChange((state) => {
      if (state === State.Unknown) return;
      subscription.remove();
      resolve();
    }, true);
  });

const found = new Listeners<FoundDevice>();
const stopped = new Listeners<void>();
let scanEnd: ReturnType<typeof setTimeout> | undefined;

/** The bytes of each packet that the protocol needs. */
const OVERHEAD = 3;

/** The packet size of each device by its id. Many devices accept less than the phone requests. */
const packetSizes = new Map<string, number>();

const described = (each: PlxCharacteristic): Characteristic => ({
  service: short(each.serviceUUID),
  characteristic: short(each.uuid),
  properties: [
    ...(each.isWritableWithResponse ? ['Write'] : []),
    ...(each.isWritableWithoutResponse ? ['WriteWithoutResponse'] : []),
    ...(each.isNotifiable ? ['Notify'] : []),
  ],
});

/** Low Energy on phones. */
export const phoneBle: BleService = {
  start() {
    ready ??= wake();
    return ready;
  },
  scan: (seconds) =>
    new Promise((resolve, reject) => {
      clearTimeout(scanEnd);
      scanEnd = setTimeout(() => phoneBle.stopScan().then(resolve, reject), seconds * 1000);
      // After the start an obstacle, such as Bluetooth turned off, is reported in place of a device.
      const fail = (error: BleError) => {
        reject(error);
        void phoneBle.stopScan();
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
    if (await phoneBle.isConnected(id)) return;
    await manager.connectToDevice(id, { requestMTU: PACKET + OVERHEAD, timeout: PATIENCE });
  },
  async disconnect(id) {
    if (await phoneBle.isConnected(id)) await manager.cancelDeviceConnection(id);
  },
  async retrieveServices(id) {
    const { mtu } = await manager.discoverAllServicesAndCharacteristicsForDevice(id);
    // Some phones don't report the size.
    packetSizes.set(id, mtu ? Math.min(PACKET, mtu - OVERHEAD) : PACKET);
    const services = await manager.servicesForDevice(id);
    const lists = await Promise.all(services.map((service) => service.characteristics()));
    return { id, services: services.map(({ uuid }) => short(uuid)), characteristics: lists.flat().map(described) };
  },
  async write(id, service, characteristic, bytes) {
    const places = await manager.characteristicsForDevice(id, long(service));
    const target = places.find(({ uuid }) => short(uuid) === characteristic) ?? isUnusable();
    await (target.isWritableWithResponse
      ? inPackets(bytes, (packet) => target.writeWithResponse(toBase64(packet)), packetSizes.get(id))
      : inPackets(bytes, (packet) => target.writeWithoutResponse(toBase64(packet)), UNCONFIRMED_PACKET));
  },
  notify: async (id, service, characteristic, handler) =>
    manager.monitorCharacteristicForDevice(id, long(service), long(characteristic), (_, update) => {
      if (update?.value) handler(fromBase64(update.value));
    }),
};
