import { readPoint } from '#/services/map/coordinates';
import type { MapPlace } from '#/services/map/mapService';
import type { UserCenterBranchRecord } from '#/services/user/userCenterService';

/** Returns the changes of a branch for a place on the map or a typed address. */
export function atPlace({ name, location, pname, cityname, adname }: MapPlace): Partial<UserCenterBranchRecord> {
  if (!readPoint(location)) return { address: name };
  const [longitude, latitude] = location!.split(',');
  return { address: name, province: pname, city: cityname, district: adname, longitude, latitude };
}

export const regionOf = ({ province, city, district }: UserCenterBranchRecord): string[] =>
  [province, city, district].flatMap((name) => name || []);

export const hasPoint = ({ longitude, latitude }: UserCenterBranchRecord): boolean =>
  !!readPoint(`${longitude},${latitude}`);
