import { mapPage } from '#/components/web/mapPage';
import type { Point } from '#/services/map/coordinates';

/** The messages of the map page. Scripts of others run there, too, so messages of any other form are ignored. */
type PlaceMessage =
  | { type: 'initEnd' }
  /** The user has pressed the button that finds the device. */
  | { type: 'getCurrentLocation' }
  /** The user has pressed this point. */
  | { type: 'searchAddress'; result: Point };

export function readPlaceMessage(text: string): PlaceMessage | undefined {
  try {
    const { type, result } = JSON.parse(text);
    if (type === 'initEnd' || type === 'getCurrentLocation') return { type };
    if (type === 'searchAddress' && result?.lng && result.lat) return { type, result };
  } catch {
    // The message isn't from the page's own script.
  }
  return undefined;
}

/** For `post`: puts the marker there and shows the name. */
export const showMarker = (location: Point, name: string): string =>
  JSON.stringify({ type: 'showMarker', data: { location, name } });

/** A map on which one place is marked. Names are written as text: the window over the marker takes HTML. */
export const placePage = (): string =>
  mapPage({
    // biome-ignore lint/plugin: pages within a screen don't show their titles.
    title: '门店地图',
    version: '1.4.15',
    plugins: ['ToolBar'],
    script: `
const tell = (type, result) => ReactNativeWebView.postMessage(JSON.stringify({ type, result }));
const map = new AMap.Map('map', { resizeEnable: true, zoom: 12 });
map.addControl(new AMap.ToolBar({ position: 'LT', liteStyle: false }));
const locate = document.createElement('button');
locate.textContent = '◎';
locate.setAttribute('aria-label', '定位');
locate.style = 'position:fixed;right:10px;bottom:20px;z-index:9;width:32px;height:32px;padding:0;border:0;border-radius:50%;background:#fff;font-size:20px';
locate.onclick = () => tell('getCurrentLocation');
document.body.append(locate);
map.on('click', ({ lnglat }) => tell('searchAddress', { lng: lnglat.getLng(), lat: lnglat.getLat() }));
let marker, label;
addEventListener('message', ({ source, data: text }) => {
  if ((source && source !== parent) || typeof text !== 'string' || !text.includes('"showMarker"')) return;
  const { data } = JSON.parse(text);
  const place = [data.location.lng, data.location.lat];
  marker ??= new AMap.Marker({ map, title: '位置' });
  marker.setPosition(place);
  map.setCenter(place);
  label ??= new AMap.InfoWindow({ offset: new AMap.Pixel(0, -25) });
  const name = document.createElement('div');
  name.textContent = data.name;
  label.setContent(name);
  label.open(map, map.getCenter());
});
tell('initEnd', 'success');`,
  });
