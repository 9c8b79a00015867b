import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import { readAgain } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
import { layOver } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';
import {
  getZorvaneLiveOrders,
  type LivePicture,
  type LivePlatform,
  type LiveRoom,
  type LiveState,
  readZorvaneLiveOrder,
  saveZorvaneLiveOrder,
  updateZorvaneLiveOrder,
} from '#/trade/mall/live/liveRoomService';
import { addressIn } from '#/trade/mall/media/pictureText';
import { picturesStored } from '#/trade/mall/media/uploads';

export const newRoom = (platform: LivePlatform): LiveRoom => ({
  name: '',
  host: '',
  start_at: '',
  end_at: '',
  platform,
  state: '',
  settings: {
    type: '0',
    anchor_wx_no: '',
    subAnchor_wx_no: '',
    anchor_name: '',
    name: '',
    start_time: '',
    end_time: '',
    cover_img: '',
    share_img: '',
    feeds_img: '',
    feeds_public: false,
    landscape: false,
    real_time: false,
    close_like: false,
    close_goods: false,
    close_comment: false,
    close_replay: false,
    close_share: false,
    close_kf: false,
    poster_url: '',
    is_preview_price: false,
  },
});

/** Reads a room for its form. */
export async function openRoom(id: number): Promise<LiveRoom> {
  const room = await readZorvaneLiveOrder({ id });
  if (!room) throw new Error($t({ defaultMessage: '直播间不存在' }));
  return { ...room, start_at: room.start_at ?? '', end_at: room.end_at ?? '', settings: room.settings ?? {} };
}

export const isOnPlatform = ({ platform }: LiveRoom): boolean => platform === 'V_HALL';
export const isAudited = ({ state }: LiveRoom): boolean => state === 'AUDITED';
/** The live platform has accepted the room, so the type of its stream can't change any more. */
export const isLocked = ({ state }: LiveRoom): boolean => !!state && state !== 'CREATED';

const SHORTEST = 30;
/** Returns the last second of a minute. It is stored for the end and for the start. */
export const liveTime = (minute: string): string => `${minute}:59`;
/** Moves the end of a room, which is open for at least half an hour. */
export const withStart = ({ end_at }: LiveRoom, minute: string): Partial<LiveRoom> => {
  const end = dayjs(minute).add(SHORTEST, 'minute');
  return {
    start_at: liveTime(minute),
    ...(end_at && end.isAfter(end_at) && { end_at: liveTime(end.format('YYYY-MM-DD HH:mm')) }),
  };
};

/** Live platforms count a Chinese character as two. */
const widthOfText = (text: string): number =>
  text.split('').reduce((units, char) => units + (char.charCodeAt(0) > 0xff ? 2 : 1), 0);
const isBetween = (text: string, least: number, most: number): boolean =>
  widthOfText(text) >= least && widthOfText(text) <= most;

/** Returns the first fault of a room. */
export function roomProblem(room: LiveRoom): string | undefined {
  const { name, host = '', start_at, end_at } = room;
  if (!name.trim()) return $t({ defaultMessage: '请输入活动名称' });
  if (!isBetween(name, 6, 34))
    return $t({ defaultMessage: '直播间名字，最短3个汉字，最长17个汉字，1个汉字相当于2个字符' });
  if (!isOnPlatform(room)) {
    if (!host.trim()) return $t({ defaultMessage: '请输入主持人名称' });
    if (!isBetween(host, 4, 30))
      return $t({ defaultMessage: '主持人名称，最短2个汉字，最长15个汉字，1个汉字相当于2个字符' });
  }
  if (!start_at || !end_at) return $t({ defaultMessage: '请选择活动日期' });
  return end_at > start_at ? undefined : $t({ defaultMessage: '活动结束时间必须晚于开始时间' });
}

const PICTURES: LivePicture[] = ['cover_img', 'share_img', 'feeds_img', 'img_url'];
/** Sends pictures by their addresses. */
const roomBody = ({ settings, ...room }: LiveRoom): LiveRoom => ({
  ...room,
  settings: {
    ...settings,
    ...Object.fromEntries(
      PICTURES.filter((name) => name in settings).map((name) => [name, addressIn(settings[name]) ?? '']),
    ),
  },
});

export interface EditedRoom {
  record: LiveRoom;
  opened: LiveRoom;
}

const WAITING_OR_ON: LiveState[] = [0, 1];

/** Saves a room, which also submits it for the audit. */
export const liveRoomKind: SavedKind<EditedRoom, void> = {
  number: idInRecord('id'),
  checks: [
    ({ record }) => roomProblem(record),
    picturesStored,
    () =>
      confirm($t({ defaultMessage: '请确认是否保存并审核?' }), { title: $t({ defaultMessage: '保存并审核直播间' }) }),
    readAgain(async ({ opened: { id } }) => (id ? openRoom(id) : undefined), {
      lay: (moments) => layOver(moments, { settings: layOver }, [['start_at', 'end_at']]),
      facts: ({ name, host, start_at, end_at, settings }) => [
        [$t({ defaultMessage: '直播间名称' }), name],
        [$t({ defaultMessage: '主持人' }), host],
        [$t({ defaultMessage: '主持人微信号' }), settings.anchor_wx_no],
        [$t({ defaultMessage: '开始时间' }), start_at],
        [$t({ defaultMessage: '结束时间' }), end_at],
      ],
    }),
  ],
  send: ({ record }) => (record.id ? updateZorvaneLiveOrder : saveZorvaneLiveOrder)(roomBody(record)),
  find: async ({ record }) => {
    const { name, start_at, end_at, platform = 'WEAPP', host } = record;
    const query = { page_number: 1, page_size: 100, name: name.trim(), platform, orders: [] };
    const found = await Promise.all(WAITING_OR_ON.map((live_state) => getZorvaneLiveOrders({ ...query, live_state })));
    return alike(found.flat(), 'id', { name, start_at, end_at, host });
  },
};
