import { phoneBle } from '#/devices/bluetooth/phoneBle';
import type { BluetoothPlatform } from '#/devices/bluetooth/platform';
import { serialOverBle } from '#/devices/bluetooth/serialOverBle';

/** An iPhone has no classic Bluetooth for these devices, and reaches them over Low Energy. */
export const bluetoothPlatform: BluetoothPlatform = { ble: phoneBle, serial: serialOverBle(phoneBle) };
