import RNBluetoothClassic from 'react-native-bluetooth-classic';
import { toBase64 } from '#/devices/bluetooth/base64';
import { DeviceReports } from '#/devices/bluetooth/DeviceReports';
import { phoneBle } from '#/devices/bluetooth/phoneBle';
import {
  type BluetoothPlatform,
  inPackets,
  isUnusable,
  Listeners,
  type SerialService,
} from '#/devices/bluetooth/platform';
import { delay } from '#/services/platform/delay';
import { $t } from '#/services/text/intl';

const connected = new Listeners<void>();
const reports = new DeviceReports();

/** Large enough to be quick, and small enough to know how far a job has come. */
const PACKET = 256;

/** Milliseconds that a byte takes on the slowest lines of printers, those with 9600 baud. */
const PER_BYTE = 1;

/** Milliseconds between two looks at what a scale has sent. */
const PAUSE = 100;

/** The device that the line leads to. */
let address = '';

const receive = async () => reports.receive(await RNBluetoothClassic.readFromDevice(address));

/** A serial line to devices that are paired in the settings of Android. */
const classicSerial: SerialService = {
  isEnabled: () => RNBluetoothClassic.isBluetoothEnabled(),
  async enable() {
    // The module has no code for a user who refuses.
    await RNBluetoothClassic.requestBluetoothEnabled().catch(() => {
      throw new Error($t({ defaultMessage: '请先打开蓝牙' }));
    });
  },
  pairedDevices: async () =>
    (await RNBluetoothClassic.getBondedDevices()).map(({ address, name }) => ({ id: address, name })),
  isConnected: async () => address !== '' && RNBluetoothClassic.isDeviceConnected(address),
  async connect(id) {
    // Without a delimiter of its own the module hands over whatever arrives; the reports are cut here.
    await RNBluetoothClassic.connectToDevice(id, { delimiter: '', charset: 'ISO-8859-1' });
    reports.take();
    address = id;
    connected.emit();
  },
  async disconnect() {
    const last = address;
    address = '';
    if (last && (await RNBluetoothClassic.isDeviceConnected(last))) await RNBluetoothClassic.disconnectFromDevice(last);
  },
  async write(bytes) {
    const target = address || isUnusable();
    await inPackets(bytes, (packet) => RNBluetoothClassic.writeToDevice(target, toBase64(packet), 'base64'), PACKET);
    // The phone takes everything at once and sends it later. What is still on its way is lost with the line.
    const arrive = async ({ length }: number[]) => {
      await delay(length * PER_BYTE);
      // Fails without a line.
      await RNBluetoothClassic.availableFromDevice(target);
    };
    await inPackets(bytes, arrive, PACKET);
  },
  async setDelimiter(delimiter) {
    reports.delimiter = delimiter;
  },
  onConnect: (handler) => connected.add(handler),
  onData(handler) {
    const subscription = reports.listeners.add(handler);
    // A device that is gone can be read in vain. To have the module listen to it would end the app.
    const timer = setInterval(() => receive().catch(() => {}), PAUSE);
    return {
      remove() {
        clearInterval(timer);
        subscription.remove();
      },
    };
  },
  async readBuffered() {
    await receive();
    return reports.take();
  },
};

export const bluetoothPlatform: BluetoothPlatform = { ble: phoneBle, serial: classicSerial };
