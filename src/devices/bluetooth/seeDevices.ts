import { allowNearby } from '#/devices/bluetooth/allowNearby';
import { $t } from '#/services/text/intl';

/**
 * Asks for permission before each access to a device. Android ends an app that has none, and the user can withdraw it
 * at any time.
 */
export async function seeDevices(): Promise<void> {
  if (!(await allowNearby())) throw new Error($t({ defaultMessage: '请前往设置允许使用蓝牙' }));
}
