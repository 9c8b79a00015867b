import { requestPreciseLocation } from '#/devices/location/preciseLocation';
import { $t } from '#/services/text/intl';

/** Asks for permission to read the device's place. After a refusal the system shows the reason. */
export const allowPlace = (): Promise<boolean> =>
  requestPreciseLocation({
    title: $t({ defaultMessage: '位置权限请求' }),
    message: $t({ defaultMessage: '应用需要访问您的位置信息' }),
    buttonNeutral: $t({ defaultMessage: '稍后询问' }),
    buttonNegative: $t({ defaultMessage: '取消' }),
    buttonPositive: $t({ defaultMessage: '确定' }),
  });
