import { area, MALL_PAGE, Refusal, takes } from '../area';
import { DAY, stamp } from '../clock';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { picture } from '../seed/pictures';
import type { World } from '../world';
import { inDays } from './activityParts';
import { isWithin, mallPage } from './mall';
import { isInShops, variants } from './mallRecords';

interface StoredRoom {
  id: number;
  name: string;
  state: string;
  host: string;
  start_at: string;
  end_at: string;
  created_at: string;
  platform: string;
  settings: Fields;
  /** The goods of the room, in their order. */
  goods?: Fields[];
}

/** A room that is open, two that wait, and one that is over, with the days until they were made and until they begin. */
const PERIODS = [
  ['AUDITED', -2, 0],
  ['CREATED', -1, 3],
  ['AUDITED', -9, 4],
  ['AUDITED', -12, -5],
] as const;
/** The names of the rooms on each platform. */
const NAMES = {
  WEAPP: ['冬日水果专场', '新年礼盒专场', '周末年货专场', '圣诞草莓专场'],
  V_HALL: ['店长教你挑水果', '年夜饭备菜', '产地看苹果', '暖锅食材直播'],
};
const HOUR = DAY / 24;
/** The length of a room, in hours. */
const LENGTH = 3;

/** The pictures of a room. */
const pictures = (platform: string): Fields => {
  const names = platform === 'WEAPP' ? ['cover_img', 'share_img', 'feeds_img'] : ['img_url'];
  return Object.fromEntries(names.map((name) => [name, picture('播', '0101')]));
};

/** The last full hour, some hours from now. */
const fullHour = ({ clock }: World, hours: number): string =>
  `${stamp(clock() + hours * HOUR).slice(0, 'YYYY-MM-DD HH'.length)}:00:00`;

/** The live rooms of both platforms. */
export const liveRooms = (world: World): StoredRoom[] =>
  keptList(world, 'mall/live', () =>
    Object.entries(NAMES).flatMap(([platform, names], at) =>
      PERIODS.map(([state, made, day], place) => ({
        ...{ id: 501 + at * 10 + place, name: names[place]!, state },
        ...{ host: '周敏', platform, created_at: inDays(world, made, '15:20:00') },
        ...{ start_at: fullHour(world, day * 24), end_at: fullHour(world, day * 24 + LENGTH) },
        settings: { type: '0', anchor_wx_no: 'zhoumin', ...pictures(platform) },
        // The host hasn't come to the first of the goods yet.
        goods: (state === 'AUDITED' ? liveGoods(world).slice(0, 3) : []).map((each, line) => ({
          ...inRoom(each),
          on_sale: day <= 0 && line > 0,
        })),
      })),
    ),
  );

/** Returns a room as lists have it. */
const listed = ({ id, name, state, host, start_at, end_at, settings }: StoredRoom): Fields => ({
  ...{ id, name, state, host, start_at, end_at },
  settings: { anchor_wx_no: settings.anchor_wx_no },
});

/** 1 for a running room, 0 for a future one, 2 for one that is over. */
const liveState = ({ time }: World, { start_at, end_at }: StoredRoom): number =>
  end_at < time() ? 2 : start_at <= time() ? 1 : 0;

const room = (world: World, wanted: unknown): StoredRoom => {
  const found = liveRooms(world).find(({ id }) => id === Number(wanted));
  if (!found) throw new Refusal('直播间不存在');
  return found;
};

/** Goods that rooms may offer, on either platform. */
const liveGoods = (world: World): Fields[] =>
  variants(world)
    .filter(({ id }) => isInShops(id))
    .map(({ id, variant, product, std_price = 0 }) => ({
      ...{ id: 7000 + id, variant_id: id, show_name: `${product.name} ${variant}`, variant },
      settings: { image: product.images?.[0]?.url, price: std_price },
    }));
/** Returns goods as rooms have them. */
const inRoom = ({ id, variant_id, show_name, settings: { price } }: Fields): Fields => ({
  ...{ id, variant_id, show_name, on_sale: false, serial_num: 1 },
  settings: { price, discount_price: price },
});
const goodsOf = (world: World, { id, product_id }: Fields): Fields => {
  const found = room(world, id).goods?.find((each) => each.id === product_id);
  if (!found) throw new Refusal('商品不在直播间');
  return found;
};

const ROOM = [
  ...['id', 'name', 'host', 'start_at', 'end_at', 'platform', 'state'],
  {
    settings: [
      ...['type', 'anchor_wx_no', 'subAnchor_wx_no', 'anchor_name', 'name', 'start_time', 'end_time', 'cover_img'],
      ...['share_img', 'feeds_img', 'feeds_public', 'img_url', 'landscape', 'real_time', 'close_like', 'close_goods'],
      ...['close_comment', 'close_replay', 'close_share', 'close_kf', 'poster_url', 'is_preview_price'],
      ...['preview_price', 'cdn_url'],
    ],
  },
] as const;

export const mallLive = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: {
    'POST newlive.page': takes(
      ['name', 'created_at', 'orders', 'live_state', 'platform', ...MALL_PAGE],
      ({ body }, world) =>
        mallPage(
          liveRooms(world).filter(
            (room) =>
              room.platform === body.platform &&
              liveState(world, room) === body.live_state &&
              isWithin(body.created_at, room.created_at) &&
              room.name.includes(body.name ?? ''),
          ),
          body,
          listed,
        ),
    ),
    'GET newlive.sync': takes(['platform'], () => {}),
    'GET newlive.read': takes(['id'], ({ query }, world) => {
      const { goods: _, created_at: __, ...found } = room(world, query.id);
      return found;
    }),
    'POST newlive.save': takes(ROOM, ({ body }, world) => {
      const made = { id: 600 + world.issue(), state: 'CREATED', created_at: world.time() };
      liveRooms(world).unshift({ ...(body as StoredRoom), ...made });
    }),
    'POST newlive.update': takes(ROOM, ({ body }, world) => void Object.assign(room(world, body.id), body)),
    'GET newlive.pushurl': takes(['id'], ({ query }) => `rtmp://push.example/live/${query.id}`),

    'POST newlive.product.page': takes(['states=AUDITED', 'show_name', 'platform', ...MALL_PAGE], ({ body }, world) =>
      mallPage(
        liveGoods(world).filter(({ show_name }) => show_name.includes(body.show_name)),
        body,
      ),
    ),
    'POST newlive.findProduct': takes(['id'], ({ body }, world) => ({ content: room(world, body.id).goods ?? [] })),
    'POST newlive.importproduct': takes(['id', 'product_ids'], ({ body }, world) => {
      const found = room(world, body.id);
      const added = liveGoods(world).filter(({ id }) => body.product_ids.includes(id));
      found.goods = [...(found.goods ?? []), ...added.map(inRoom)];
    }),
    'POST newlive.pushproduct': takes(['id', 'product_id'], ({ body }, world) => {
      if (!goodsOf(world, body).on_sale) throw new Refusal('商品未上架');
    }),
    'POST newlive.onsaleproduct': takes(['id', 'product_id', 'on_sale'], ({ body }, world) => {
      goodsOf(world, body).on_sale = body.on_sale;
    }),
    'POST newlive.sortproduct': takes(['id', 'product_ids', 'product_id', 'serial_num'], ({ body }, world) => {
      const { id, product_ids, serial_num } = body;
      if (product_ids) room(world, id).goods!.sort((a, b) => product_ids.indexOf(a.id) - product_ids.indexOf(b.id));
      else goodsOf(world, body).serial_num = serial_num;
    }),
    'POST newlive.deleteproduct': takes(['id', 'product_id'], ({ body }, world) => {
      const gone = goodsOf(world, body);
      room(world, body.id).goods = room(world, body.id).goods!.filter((goods) => goods !== gone);
    }),
  },
});
