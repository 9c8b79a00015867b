import { BrokenOff } from '#/devices/bluetooth/platform';
import { $t } from '#/services/text/intl';

/** Returns the text for an obstacle, by the codes of the Bluetooth modules of Android and iOS. */
function obstacle(code: string | number | undefined): string | undefined {
  switch (code) {
    case 100:
      return $t({ defaultMessage: '当前设备不支持蓝牙' });
    case 101:
      return $t({ defaultMessage: '请前往设置允许使用蓝牙' });
    case 102:
    case 'BLUETOOTH_NOT_ENABLED':
      return $t({ defaultMessage: '请先打开蓝牙' });
    case 601:
      return $t({ defaultMessage: '请先打开定位服务' });
  }
}

interface ModuleError {
  name?: string;
  message?: string;
  /** Set by Low Energy on phones. */
  errorCode?: number;
  /** Set by every other module of a phone, and by browsers. */
  code?: string | number;
}

/** Returns the text about a failed device for users. The modules' own texts are in English and technical. */
export function deviceMessageOf(
  error: unknown,
  otherwise: string = $t({ defaultMessage: '设备没有响应，请确认已开机并在附近' }),
): string {
  if (error instanceof BrokenOff)
    return $t(
      { defaultMessage: '{reason}。已有部分内容打印在纸上，请核对后再重新打印' },
      { reason: deviceMessageOf(error.cause) },
    );
  const { name, message, errorCode, code } = (error ?? {}) as ModuleError;
  const isOurs = name === 'Error' && errorCode === undefined && code === undefined;
  if (isOurs && message) return message;
  return obstacle(errorCode ?? code) ?? otherwise;
}

function reword(error: unknown): never {
  console.warn(error);
  const message = deviceMessageOf(error);
  throw error instanceof BrokenOff ? Object.assign(error, { message }) : new Error(message);
}

/** Returns the service with error texts for users. */
export function withWordedFailures<Service extends object>(service: Service): Service {
  const worded = Object.entries(service).map(([name, call]) => [
    name,
    (...details: unknown[]) => {
      const answer = call(...details);
      return answer instanceof Promise ? answer.catch(reword) : answer;
    },
  ]);
  return Object.fromEntries(worded);
}
