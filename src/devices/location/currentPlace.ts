import { Accuracy, getCurrentPositionAsync, getLastKnownPositionAsync } from 'expo-location';
import { allowPlace } from '#/devices/location/allowPlace';
import type { Point } from '#/services/map/coordinates';
import { within } from '#/services/platform/within';
import { $t } from '#/services/text/intl';

/** Milliseconds that a place stays good, and that are spent on finding one. */
const FRESH = 10_000;
const PATIENCE = 15_000;

/** Browsers take a place of any age unless they are told otherwise. */
const EXACT = { accuracy: Accuracy.High, maximumAge: FRESH };

const find = async () => (await getLastKnownPositionAsync({ maxAge: FRESH })) ?? (await getCurrentPositionAsync(EXACT));

/** Where the user can't even be asked, the app isn't allowed to know. */
const isAllowed = () =>
  allowPlace().catch((error) => {
    console.warn(error);
    return false;
  });

/** Where the device is. Rejects with words for the user. */
export async function currentPlace(): Promise<Point> {
  if (!(await isAllowed())) throw new Error($t({ defaultMessage: '请前往设备设置开启定位权限' }));
  const failure = $t({ defaultMessage: '获取定位失败' });
  const found = await within(PATIENCE, find(), failure).catch(() => undefined);
  if (!found?.coords.latitude || !found.coords.longitude) throw new Error(failure);
  return { lng: found.coords.longitude, lat: found.coords.latitude };
}
