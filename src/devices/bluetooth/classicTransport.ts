import { bluetoothPlatform } from '#/devices/bluetooth/bluetoothPlatform';
import { Listeners, listenTo, type PickerTransport, type TransportEvents } from '#/devices/bluetooth/platform';
import { seeDevices } from '#/devices/bluetooth/seeDevices';
import { withWordedFailures } from '#/devices/deviceMessage';

const serial = withWordedFailures(bluetoothPlatform.serial);

/** Only one device can be connected at a time; this is the last one. */
let connectedId = '';
const found = new Listeners<TransportEvents['discover']>();
const stopped = new Listeners<void>();

async function switchOn(): Promise<void> {
  await seeDevices();
  if (!(await serial.isEnabled())) await serial.enable();
}

const isConnectedTo = async (id: string): Promise<boolean> => id === connectedId && (await serial.isConnected());

async function connect(id: string): Promise<true> {
  await switchOn();
  if (await isConnectedTo(id)) return true;
  await serial.disconnect();
  // A failed connection may leave the line open, but not to the previous device.
  connectedId = '';
  await serial.connect(id);
  connectedId = id;
  return true;
}

export const classicTransport = {
  switchOn,
  /** Lists the paired devices. Others must first be paired in the system's settings. */
  async scan() {
    await switchOn();
    found.emit(await serial.pairedDevices());
    stopped.emit();
  },
  stopScan: async () => {},
  addListener: listenTo({
    discover: (handler) => found.add(handler),
    stopScan: (handler) => stopped.add(handler),
    connect: serial.onConnect,
    data: serial.onData,
  }),
  connect,
  isConnectedTo,
  /** The given device may not be the connected one. */
  async disconnect(id = connectedId) {
    if (connectedId && id !== connectedId) return;
    await serial.disconnect();
    connectedId = '';
  },
  write: (bytes: number[]) => serial.write(bytes),
  readBuffered: () => serial.readBuffered(),
  setDelimiter: (delimiter: string) => serial.setDelimiter(delimiter),
  leadsTo: (id: string) => id === connectedId,
} satisfies PickerTransport & Record<string, unknown>;
