import { Accuracy, getCurrentPositionAsync, getLastKnownPositionAsync } from 'expo-location';
import { allowPlace } from '#/devices/location/allowPlace';
import type { Point } from '#/services/map/coordinates';
import { within } from '#/services/platform/within';
import { $t } from '#/services/text/intl';

/** The milliseconds that a place stays valid, and the time limit for finding one. */
const FRESH = 10_000;
const PATIENCE = 15_000;

/** Without `maximumAge` browsers return a place of any age. */
const EXACT = { accuracy: Accuracy.High, maximumAge: FRESH };

const find = async () => (await getLastKnownPositionAsync({ maxAge: FRESH })) ?? (await getCurrentPositionAsync(EXACT));

/** Whether the user allows the access. A failed question counts as a refusal. */
const isAllowed = () =>
  allowPlace().catch((error) => {
    console.warn(error);
    return false;
  });

/** Returns the place of the device. Rejects with a text for the user. */
export async function currentPlace(): Promise<Point> {
  if (!(await isAllowed())) throw new Error($t({ defaultMessage: '请前往设备设置开启定位权限' }));
  const failure = $t({ defaultMessage: '获取定位失败' });
  const found = await within(PATIENCE, find(), failure).catch(() => undefined);
  if (!found?.coords.latitude || !found.coords.longitude) throw new Error(failure);
  return { lng: found.coords.longitude, lat: found.coords.latitude };
}
