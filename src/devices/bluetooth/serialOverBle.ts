import { DeviceReports } from '#/devices/bluetooth/DeviceReports';
import { onDevice } from '#/devices/bluetooth/deviceQueue';
import {
  type BleService,
  type Characteristic,
  isUnusable,
  Listeners,
  type SerialService,
  type ServiceDescription,
  type Subscription,
} from '#/devices/bluetooth/platform';

const can = ({ properties }: Characteristic, property: string): boolean => Object.values(properties).includes(property);

/** The services of scales and label printers, with the characteristics for sending and receiving. */
const LINES = [
  { service: 'FFF0', listens: 'FFF2', speaks: 'FFF1' },
  { service: '18F0', listens: '2AF1', speaks: '2AF0' },
  { service: 'FFE0', listens: 'FFE1', speaks: 'FFE1' },
];

/**
 * Returns the characteristic for sending or receiving. The known ones come first, as others, such as the battery level,
 * also report and accept data.
 */
function placeFor(
  device: ServiceDescription,
  end: 'listens' | 'speaks',
  ...wanted: string[]
): Characteristic | undefined {
  const { services, characteristics = [] } = device;
  const able = wanted.flatMap((property) => characteristics.filter((each) => can(each, property)));
  const line = LINES.find(({ service }) => services.includes(service));
  return able.find((each) => each.service === line?.service && each.characteristic === line[end]) ?? able[0];
}

/** A serial connection over Low Energy, for platforms without classic Bluetooth. */
export function serialOverBle(ble: BleService): SerialService {
  const connected = new Listeners<void>();
  const reports = new DeviceReports();
  let id = '';
  let notifications: Subscription | undefined;

  return {
    isEnabled: async () => true,
    enable: async () => {},
    pairedDevices: async () => [],
    // Printers end the connection when they go to sleep.
    isConnected: async () => id !== '' && ble.isConnected(id),
    async connect(next) {
      await ble.start();
      await ble.connect(next);
      id = next;
      reports.take();
      const source = placeFor(await ble.retrieveServices(next), 'speaks', 'Notify');
      const receive = (bytes: number[]) => reports.receive(String.fromCharCode(...bytes));
      notifications = source && (await ble.notify(next, source.service, source.characteristic, receive));
      connected.emit();
    },
    async disconnect() {
      if (!id) return;
      notifications?.remove();
      const last = id;
      id = '';
      await ble.disconnect(last);
    },
    write: (bytes) =>
      onDevice(id, async () => {
        const device = await ble.retrieveServices(id);
        // Many scales never confirm a request.
        const { service, characteristic } =
          placeFor(device, 'listens', 'Write', 'WriteWithoutResponse') ?? isUnusable();
        await ble.write(id, service, characteristic, bytes);
      }),
    async setDelimiter(text) {
      reports.delimiter = text;
    },
    onConnect: (handler) => connected.add(handler),
    onData: (handler) => reports.listeners.add(handler),
    readBuffered: async () => reports.take(),
  };
}
