import type { BluetoothPlatform } from '#/devices/bluetooth/platform';
import { serialOverBle } from '#/devices/bluetooth/serialOverBle';
import { webBle } from '#/devices/bluetooth/webBle';

/** The Bluetooth of browsers. Phones use the files for their system. */
export const bluetoothPlatform: BluetoothPlatform = { ble: webBle, serial: serialOverBle(webBle) };
