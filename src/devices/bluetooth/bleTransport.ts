import { bluetoothPlatform } from '#/devices/bluetooth/bluetoothPlatform';
import { onDevice } from '#/devices/bluetooth/deviceQueue';
import { listenTo, type PickerTransport, writeTarget } from '#/devices/bluetooth/platform';
import { seeDevices } from '#/devices/bluetooth/seeDevices';
import { withWordedFailures } from '#/devices/deviceMessage';

const ble = withWordedFailures(bluetoothPlatform.ble);

let starting: Promise<void> | undefined;
/** Starts the platform's service once, when it is first needed. */
const started = async () => {
  await seeDevices();
  starting ??= ble.start();
  await starting;
};

async function connect(id: string): Promise<true> {
  const isFirst = !starting;
  await started();
  if (isFirst)
    try {
      await ble.connect(id);
      return true;
    } catch (error) {
      // On many phones the first connection after the start fails and the second one works.
      console.log('首次连接失败', (error as Error).message);
    }
  await ble.connect(id);
  return true;
}

export const bleTransport = {
  async scan(seconds: number) {
    await started();
    await ble.scan(seconds);
  },
  stopScan: () => ble.stopScan(),
  addListener: listenTo({ discover: ble.onDiscover, stopScan: ble.onStopScan }),
  connect,
  disconnect: (id: string) => ble.disconnect(id),
  /** Connects a printer and sends a whole job. */
  send: (id: string, bytes: number[]): Promise<void> =>
    onDevice(id, async () => {
      await connect(id);
      const { service, characteristic } = writeTarget(await ble.retrieveServices(id));
      await ble.write(id, service, characteristic, bytes);
    }),
} satisfies PickerTransport & Record<string, unknown>;
