import { allowNearby } from '#/devices/bluetooth/allowNearby';
import { $t } from '#/services/text/intl';

/** Android ends an app that reaches for a device without the user's leave, which can be taken back at any time. */
export async function seeDevices(): Promise<void> {
  if (!(await allowNearby())) throw new Error($t({ defaultMessage: '请前往设置允许使用蓝牙' }));
}
