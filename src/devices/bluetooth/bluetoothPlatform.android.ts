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

const connected = new Listeners<void>();
const reports = new DeviceReports();
/** Large enough to be quick, and small enough to know how far a job has come. */
const PACKET = 1024;

let line: { address: string; stop: () => void } | undefined;

/** A serial line to devices that are paired in the settings of Android. */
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
    const { address } = line ?? isUnusable();
    await inPackets(bytes, (packet) => RNBluetoothClassic.writeToDevice(address, toBase64(packet), 'base64'), PACKET);
  },
  async setDelimiter(delimiter) {
    reports.delimiter = delimiter;
  },
  onConnect: (handler) => connected.add(handler),
  onData: (handler) => reports.listeners.add(handler),
  readBuffered: async () => reports.take(),
};

export const bluetoothPlatform: BluetoothPlatform = { ble: phoneBle, serial: classicSerial };
