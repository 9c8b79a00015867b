import { PermissionsAndroid, Platform } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { requestPreciseLocation } from '#/devices/location/preciseLocation';
import { $t } from '#/services/text/intl';

/** Since this version Android asks the user when the permission is needed. */
const ASKS_AT_RUNTIME = 23;

/** Returns false if the user refuses, and throws if the system does. */
export async function allowSearch(): Promise<boolean> {
  if (Number(Platform.Version) < ASKS_AT_RUNTIME) return true;
  const { ACCESS_FINE_LOCATION } = PermissionsAndroid.PERMISSIONS;
  if (await PermissionsAndroid.check(ACCESS_FINE_LOCATION)) return true;
  const reason = $t({ defaultMessage: '使用设备搜索功能需要申请位置权限?' });
  const manner = { title: $t({ defaultMessage: '权限功能说明' }), ok: $t({ defaultMessage: '同意' }) };
  if (!(await confirm(reason, manner))) return false;
  if (await requestPreciseLocation()) return true;
  throw new Error($t({ defaultMessage: '请前往设置开启定位权限' }));
}
