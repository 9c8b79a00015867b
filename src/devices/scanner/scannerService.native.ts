import { DeviceEventEmitter, type EmitterSubscription, NativeModules } from 'react-native';
import { deviceEvents } from '#/services/platform/deviceEvents';

/** Only present on handheld terminals. */
interface ScanManager {
  register: () => void;
  unregister: () => void;
  release: () => void;
}

let subscriptions: EmitterSubscription[] = [];

export const scannerService = {
  register(): void {
    require('#/devices/scanner/scanDesk');
    const scanner = NativeModules.ScanManager as ScanManager | undefined;
    if (!scanner) return;
    subscriptions = (['onScanSuccess', 'onScanError'] as const).map((name) =>
      DeviceEventEmitter.addListener(name, (text: string) => deviceEvents.emit(name, text)),
    );
    scanner.register();
  },
  release(): void {
    const scanner = NativeModules.ScanManager as ScanManager | undefined;
    scanner?.unregister();
    scanner?.release();
    for (const subscription of subscriptions) subscription.remove();
    subscriptions = [];
  },
};
