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

/** Large packets are fast, small ones tell more exactly how far a job has come. */
const PACKET = 256;

/** Milliseconds per byte on the slowest printers, at 9600 baud. */
const PER_BYTE = 1;

/** Milliseconds between two reads of a scale's data. */
const PAUSE = 100;

/** The address of the connected device. */
let address = '';

const receive = async () => reports.receive(await RNBluetoothClassic.readFromDevice(address));

/** A serial line to devices that are paired in the settings of Android. */
const classicSerial: SerialService = {
  isEnabled: () => RNBluetoothClassic.isBluetoothEnabled(),
  async enable() {
    // The module has no error code for a refusal by the user.
    await RNBluetoothClassic.requestBluetoothEnabled().catch(() => {
      throw new Error($t({ defaultMessage: '请先打开蓝牙' }));
    });
  },
  pairedDevices: async () =>
    (await RNBluetoothClassic.getBondedDevices()).map(({ address, name }) => ({ id: address, name })),
  isConnected: async () => address !== '' && RNBluetoothClassic.isDeviceConnected(address),
  async connect(id) {
    // Without a delimiter the module returns all data as it arrives, and `DeviceReports` splits it.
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
    // The phone accepts all data at once and sends it later. Data that isn't sent yet is lost with the connection.
    const arrive = async ({ length }: number[]) => {
      await delay(length * PER_BYTE);
      // Throws without a connection.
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
    // Reading from a disconnected device only fails. The module's own listener would crash the app.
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
