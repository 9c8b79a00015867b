import { send } from '#/services/http/wire';
import { handleWgs84ToGcj02, type Point, readPoint, writePoint } from '#/services/map/coordinates';
import { AMAP_SERVICE_KEY, AMAP_SERVICES } from '#/services/platform/buildConfig';
import { $t } from '#/services/text/intl';

/** A place on the map. One with a typed address only has a name. */
export interface MapPlace {
  id?: string;
  name: string;
  address?: string;
  /** Longitude and latitude. */
  location?: string;
  /** Province, city and district. */
  pname?: string;
  cityname?: string;
  adname?: string;
}

interface Reply {
  /** "0" is a failure, which comes with HTTP status 200. */
  status?: string;
  info?: string;
}

/** The map's services don't belong to the back office, so the requests carry no token. */
async function ask<Found>(
  path: string,
  own: Record<string, string | number>,
  failure: (reason: string | number) => string,
): Promise<Found> {
  const query = { key: AMAP_SERVICE_KEY, output: 'json', radius: 1000, language: 'zh_cn', ...own };
  const written = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  const { status, text } = await send({
    method: 'GET',
    url: `${AMAP_SERVICES}${path}?${written.join('&')}`,
    headers: {},
  });
  if (status < 200 || status > 299) throw new Error(failure(status));
  const reply = JSON.parse(text) as Found & Reply;
  if (reply.status === '0') throw new Error(failure(reply.info ?? ''));
  return reply;
}

/** Returns up to ten places. Without a key it returns none. */
export async function searchAddressByKeyword(keywords: string): Promise<MapPlace[]> {
  if (!AMAP_SERVICE_KEY || !keywords) return [];
  const own = { keywords, type_: 'KEYWORD', page_size: 10, page_num: 1 };
  const { pois } = await ask<{ pois?: MapPlace[] }>('/v5/place/text', own, (reason) =>
    $t({ defaultMessage: '搜索地址信息失败: {reason}' }, { reason }),
  );
  return pois ?? [];
}

const noAddress = (reason: string | number): string => $t({ defaultMessage: '获取地址信息失败: {reason}' }, { reason });

/** Returns the address of a point on the map. Without one the service answers an empty list. */
export async function getAddressByCoordinates(point: Point): Promise<string> {
  const found = await ask<{ regeocode?: { formatted_address?: unknown } }>(
    '/v3/geocode/regeo',
    { location: writePoint(point) },
    noAddress,
  );
  const address = found.regeocode?.formatted_address;
  return typeof address === 'string' ? address : '';
}

/** Returns the place of a device on the map. If the service doesn't answer, the offset is calculated here. */
export async function wgs84ToGcj02(place: Point): Promise<Point> {
  const own = { locations: writePoint(place), coordsys: 'gps' };
  const found = await ask<{ locations?: string }>('/v3/assistant/coordinate/convert', own, noAddress).catch(
    () => undefined,
  );
  return readPoint(found?.locations) ?? handleWgs84ToGcj02(place);
}
