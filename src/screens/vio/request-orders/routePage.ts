import { scriptValue } from '#/components/web/scriptValue';
import { AMAP_KEY, AMAP_SECURITY_CODE } from '#/services/platform/buildConfig';
import type { WarehouseClient } from '#/trade/warehouse/logisticsService';

type Point = [lng: number, lat: number];

/** A place without numbers for both coordinates has no point. */
export function pointOf({ lng, lat }: WarehouseClient = {}): Point | undefined {
  if (!lng || !lat) return undefined;
  const point: Point = [Number(lng), Number(lat)];
  return point.every(Number.isFinite) ? point : undefined;
}

/** A page with the driving route between two places. Nothing without a map key or without both points. */
export function routePage(
  from: WarehouseClient | undefined,
  to: WarehouseClient | undefined,
  { key, securityCode } = { key: AMAP_KEY, securityCode: AMAP_SECURITY_CODE },
): string | undefined {
  const [start, end] = [pointOf(from ?? undefined), pointOf(to ?? undefined)];
  if (!key || !start || !end) return undefined;
  return `<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
<title>位置经纬度 + 驾车规划路线</title>
<style>html, body, #map { width: 100%; height: 100%; margin: 0; }</style>
<script>window._AMapSecurityConfig = { securityJsCode: ${scriptValue(securityCode)} };</script>
<script src="https://webapi.amap.com/maps?v=2.0&plugin=AMap.Driving&key=${encodeURIComponent(key)}"></script>
</head>
<body>
<div id="map"></div>
<script>
const [start, end] = ${scriptValue([start, end])};
const map = new AMap.Map('map', { resizeEnable: true, center: start, zoom: 13 });
new AMap.Driving({ map }).search(new AMap.LngLat(...start), new AMap.LngLat(...end), (status, result) => {
  if (status === 'complete') console.log('绘制驾车路线完成');
  else console.error('获取驾车数据失败：', result);
});
</script>
</body>
</html>`;
}
