import {
  type BleService,
  Listeners,
  type SerialService,
  type Subscription,
  writeTarget,
} from '#/devices/bluetooth/platform';
import { Reports } from '#/devices/bluetooth/Reports';

const hears = ({ properties }: { properties: string[] | Record<string, string> }): boolean =>
  Object.values(properties).includes('Notify');

/** A serial line over Low Energy, for platforms that have no classic Bluetooth. */
export function serialOverBle(ble: BleService): SerialService {
  const connected = new Listeners<void>();
  const reports = new Reports();
  let id = '';
  let notifications: Subscription | undefined;

  return {
    isEnabled: async () => true,
    enable: async () => {},
    pairedDevices: async () => [],
    isConnected: async () => id !== '',
    async connect(next) {
      await ble.connect(next);
      id = next;
      reports.take();
      const { characteristics = [] } = await ble.retrieveServices(next);
      const source = characteristics.find(hears);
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
    async write(bytes) {
      const { service, characteristic } = writeTarget(await ble.retrieveServices(id));
      await ble.write(id, service, characteristic, bytes);
    },
    async setDelimiter(text) {
      reports.delimiter = text;
    },
    onConnect: (handler) => connected.add(handler),
    onData: (handler) => reports.listeners.add(handler),
    readBuffered: async () => reports.take(),
  };
}
