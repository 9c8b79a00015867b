import type { BluetoothPlatform } from '#/devices/bluetooth/platform';
import { serialOverBle } from '#/devices/bluetooth/serialOverBle';
import { webBle } from '#/devices/bluetooth/webBle';

/** The browser's Bluetooth. Phones have a file of their own beside this one. */
export const bluetoothPlatform: BluetoothPlatform = { ble: webBle, serial: serialOverBle(webBle) };
