import { mapPage } from '#/components/web/mapPage';
import { scriptValue } from '#/components/web/scriptValue';
import { AMAP_KEY, AMAP_SECURITY_CODE } from '#/services/platform/buildConfig';
import type { WarehouseClient } from '#/trade/warehouse/logisticsService';

type Point = [lng: number, lat: number];

/** Returns the point of a place, or undefined if a coordinate is missing. */
function pointOf({ lng, lat }: WarehouseClient = {}): Point | undefined {
  if (!lng || !lat) return undefined;
  const point: Point = [Number(lng), Number(lat)];
  return point.every(Number.isFinite) ? point : undefined;
}

/** Returns a page with the driving route between two places, or undefined without a map key or one of the points. */
export function routePage(from: WarehouseClient | undefined, to: WarehouseClient | undefined): string | undefined {
  const [start, end] = [pointOf(from), pointOf(to)];
  if (!AMAP_KEY || !start || !end) return undefined;
  return mapPage({
    // biome-ignore lint/plugin: pages within a screen don't show their titles.
    title: '位置经纬度 + 驾车规划路线',
    version: '2.0',
    plugins: ['Driving'],
    key: AMAP_KEY,
    securityCode: AMAP_SECURITY_CODE,
    script: `
const [start, end] = ${scriptValue([start, end])};
const map = new AMap.Map('map', { resizeEnable: true, center: start, zoom: 13 });
new AMap.Driving({ map }).search(new AMap.LngLat(...start), new AMap.LngLat(...end), (status, result) => {
  if (status === 'complete') console.log('绘制驾车路线完成');
  else console.error('获取驾车数据失败：', result);
});`,
  });
}
