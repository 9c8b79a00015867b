import { PermissionsAndroid, Platform } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { requestPreciseLocation } from '#/devices/location/preciseLocation';
import { $t } from '#/services/text/intl';

/** From here on the system asks the user at the moment of use. */
const ASKS_AT_RUNTIME = 23;

const explain = (): Promise<boolean> =>
  new Promise((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '权限功能说明' }),
      $t({ defaultMessage: '使用设备搜索功能需要申请位置权限?' }),
      [
        { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(false) },
        { text: $t({ defaultMessage: '同意' }), onPress: () => resolve(true) },
      ],
      'warning',
      { onClose: () => resolve(false) },
    ),
  );

/** False when the user doesn't want to; fails when the system has refused. */
export async function allowSearch(): Promise<boolean> {
  if (Number(Platform.Version) < ASKS_AT_RUNTIME) return true;
  const { ACCESS_FINE_LOCATION } = PermissionsAndroid.PERMISSIONS;
  if (await PermissionsAndroid.check(ACCESS_FINE_LOCATION)) return true;
  if (!(await explain())) return false;
  if (await requestPreciseLocation()) return true;
  throw new Error($t({ defaultMessage: '请前往设置开启定位权限' }));
}
