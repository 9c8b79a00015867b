import { area, takes } from '../area';
import type { World } from '../world';
import { companyBranches } from './companyBranches';

const BASE = ['key', 'output=json', 'radius=1000', 'language=zh_cn'] as const;

const place = (id: number, name: string, address: string, location: string) => ({
  id: `P${id}`,
  name,
  address,
  location,
  pname: '浙江省',
  cityname: '杭州市',
  adname: '上城区',
});
const PLACES = [
  place(2, '人民路<b>小学</b>', '人民路20号', '120.171000,30.251000'),
  place(3, '湖滨公园', '湖滨路1号', '120.160000,30.255000'),
];
const branchesOn = (world: World) =>
  companyBranches(world).map(({ id, name, address, longitude, latitude }) =>
    place(id, name, address, `${longitude},${latitude}`),
  );

/** The services of a map: places by name, addresses by place. */
export const mapServices = area({
  prefix: '/out/map/',
  payload: 'plain',
  open: ['GET v5/place/text', 'GET v3/geocode/regeo', 'GET v3/assistant/coordinate/convert'],
  calls: {
    'GET v5/place/text': takes([...BASE, 'keywords', 'type_=KEYWORD', 'page_size', 'page_num'], ({ query }, world) => ({
      pois: [...branchesOn(world), ...PLACES].filter(({ name, address }) =>
        `${name}${address}`.includes(query.keywords!.slice(-3)),
      ),
    })),
    'GET v3/geocode/regeo': takes([...BASE, 'location'], ({ query }) => ({
      regeocode: { formatted_address: query.location?.startsWith('120.') ? '浙江省杭州市上城区湖滨路' : [] },
    })),
    'GET v3/assistant/coordinate/convert': takes([...BASE, 'locations', 'coordsys'], ({ query }) => ({
      locations: query.locations,
    })),
  },
});

/** The parts of the map's script that the app uses: a blank map with a thousandth of a degree for each pixel. */
export const MAP_SCRIPT = `{
  const sheet = (place) => ({ getLng: () => place[0], getLat: () => place[1] });
  const put = (className, content) => {
    const element = document.createElement('div');
    element.className = className;
    element.style = 'position:absolute;left:50%;top:50%;transform:translate(-50%,-100%);background:#fff;padding:4px';
    element.append(content);
    return element;
  };
  class Map {
    place = [120.17, 30.25];
    constructor(id) {
      this.element = document.getElementById(id);
      this.element.style.background = 'repeating-linear-gradient(45deg,#dfe8dc,#dfe8dc 18px,#eef3ec 18px,#eef3ec 36px)';
    }
    addControl() {}
    getCenter() { return this.place; }
    setCenter(place) { this.place = place; }
    on(_, hear) {
      this.element.addEventListener('click', ({ clientX, clientY }) => {
        const [x, y] = [clientX - innerWidth / 2, innerHeight / 2 - clientY];
        hear({ lnglat: sheet([this.place[0] + x / 1000, this.place[1] + y / 1000]) });
      });
    }
  }
  class Marker { setPosition() {} }
  class InfoWindow {
    setContent(content) { this.content = content; }
    open(map) {
      this.element?.remove();
      this.element = put('label', this.content);
      map.element.append(this.element);
    }
  }
  class Driving { search(_, __, done) { done('complete', {}); } }
  class LngLat {}
  class ToolBar {}
  class Pixel {}
  window.AMap = { Map, Marker, InfoWindow, Driving, LngLat, ToolBar, Pixel };
}`;
