import { area, MALL_PAGE, takes } from '../area';
import { keptList } from '../keptList';
import type { World } from '../world';
import { mallPage } from './mall';

interface StoredRoom {
  id: number;
  name: string;
  state: string;
  host: string;
  start_at: string;
  end_at: string;
  platform: string;
  settings: { anchor_wx_no: string };
}

const PERIODS = [
  ['AUDITED', '2026-01-01 08:00:59', '2099-01-01 22:00:59'],
  ['CREATED', '2098-01-01 08:00:59', '2098-01-01 22:00:59'],
  ['AUDITED', '2098-01-02 08:00:59', '2098-01-02 22:00:59'],
  ['AUDITED', '2025-01-01 08:00:59', '2025-01-01 22:00:59'],
] as const;

/** The live rooms of both platforms. */
export const liveRooms = (world: World): StoredRoom[] =>
  keptList(world, 'mall/live', () =>
    ['WEAPP', 'V_HALL'].flatMap((platform, at) =>
      PERIODS.map(([state, start_at, end_at], place) => ({
        ...{ id: 501 + at * 10 + place, name: `${platform === 'WEAPP' ? '小程序' : '平台'}直播${place + 1}`, state },
        ...{ host: '周敏', start_at, end_at, platform, settings: { anchor_wx_no: 'zhoumin' } },
      })),
    ),
  );

/** 1 is on, 0 will be, 2 is over. */
const liveState = ({ time }: World, { start_at, end_at }: StoredRoom): number =>
  end_at < time() ? 2 : start_at <= time() ? 1 : 0;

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
              room.name.includes(body.name ?? ''),
          ),
          body,
        ),
    ),
    'GET newlive.sync': takes(['platform'], () => {}),
  },
});
