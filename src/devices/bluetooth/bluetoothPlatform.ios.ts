import { phoneBle } from '#/devices/bluetooth/phoneBle';
import type { BluetoothPlatform } from '#/devices/bluetooth/platform';
import { serialOverBle } from '#/devices/bluetooth/serialOverBle';

/** iPhones have no classic Bluetooth for these devices, so they use Low Energy. */
export const bluetoothPlatform: BluetoothPlatform = { ble: phoneBle, serial: serialOverBle(phoneBle) };
