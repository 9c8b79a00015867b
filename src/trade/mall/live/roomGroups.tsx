import { StyleSheet } from 'react-native';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { Toast } from '#/components/overlay/Toast';
import { Card } from '#/components/page/Card';
import { copyText } from '#/services/platform/clipboard';
import { $t } from '#/services/text/intl';
import { isAudited, isLocked, isOnPlatform, liveTime, withStart } from '#/trade/mall/live/liveRoom';
import type { LivePicture, LiveRoom, LiveSettings, LiveSwitch } from '#/trade/mall/live/liveRoomService';
import { PictureField } from '#/trade/mall/live/PictureField';
import type { PictureText } from '#/trade/mall/media/pictureText';

type RoomRow = FormRow<LiveRoom>;
const withSettings = (held: LiveRoom, change: Partial<LiveSettings>) => ({
  settings: { ...held.settings, ...change },
});

const basicRows = ({ start_at, end_at }: LiveRoom): RoomRow[] => [
  {
    type: 'text',
    title: $t({ defaultMessage: '直播间名称' }),
    placeholder: $t({ defaultMessage: '输入直播间名称，3~17字' }),
    field: 'name',
    required: true,
  },
  {
    type: 'date',
    mode: 'datetime',
    title: $t({ defaultMessage: '开始时间' }),
    required: true,
    value: start_at.slice(0, 16),
    follow: withStart,
  },
  {
    type: 'date',
    mode: 'datetime',
    title: $t({ defaultMessage: '结束时间' }),
    required: true,
    value: end_at.slice(0, 16),
    follow: (_, minute) => ({ end_at: liveTime(minute) }),
  },
];

/** The address to which a device pushes its stream. */
interface PushAddress {
  text?: string;
  fetch: () => void;
}

const hostRows = (room: LiveRoom, address: PushAddress): RoomRow[] => {
  const { settings } = room;
  return [
    {
      type: 'text',
      title: $t({ defaultMessage: '主持人' }),
      placeholder: $t({ defaultMessage: '输入主持人名称，2~15字' }),
      field: 'host',
      required: true,
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '主持人微信号' }),
      placeholder: $t({ defaultMessage: '输入主持人微信号' }),
      required: true,
      asTyped: true,
      value: settings.anchor_wx_no,
      follow: (held, anchor_wx_no) => withSettings(held, { anchor_wx_no }),
    },
    {
      type: 'options',
      title: $t({ defaultMessage: '直播平台' }),
      required: true,
      options: [{ value: 'WEAPP', label: $t({ defaultMessage: '微信小程序' }) }],
      value: 'WEAPP',
      follow: () => ({}),
    },
    {
      type: 'options',
      title: $t({ defaultMessage: '直播类型' }),
      required: true,
      locked: isLocked(room),
      options: [
        { value: '0', label: $t({ defaultMessage: '手机直播' }) },
        { value: '1', label: $t({ defaultMessage: '推流设备直播' }) },
      ],
      value: settings.type,
      follow: (held, type) => withSettings(held, { type: type as LiveSettings['type'] }),
    },
    {
      type: 'link',
      title: $t({ defaultMessage: '推流地址' }),
      visible: isLocked(room),
      readable: true,
      text: address.text
        ? $t({ defaultMessage: '{address} 复制' }, { address: address.text })
        : $t({ defaultMessage: '获取' }),
      open: async () => {
        if (!address.text) address.fetch();
        else {
          await copyText(address.text);
          Toast.success($t({ defaultMessage: '已复制' }));
        }
        return undefined;
      },
    },
  ];
};

const choice = (
  title: string,
  [no, yes]: [string, string],
  { settings, ...room }: LiveRoom,
  field: 'landscape' | 'real_time',
): RoomRow => ({
  type: 'options',
  title,
  required: true,
  locked: isLocked({ ...room, settings }),
  options: [
    { value: 'no', label: no },
    { value: 'yes', label: yes },
  ],
  value: settings[field] ? 'yes' : 'no',
  follow: (held, value) => withSettings(held, { [field]: value === 'yes' }),
});

const platformRows = (room: LiveRoom): RoomRow[] => [
  choice(
    $t({ defaultMessage: '横竖屏设置' }),
    [$t({ defaultMessage: '竖屏' }), $t({ defaultMessage: '横屏' })],
    room,
    'landscape',
  ),
  choice(
    $t({ defaultMessage: '直播延迟' }),
    [$t({ defaultMessage: '常规延迟' }), $t({ defaultMessage: '无延迟' })],
    room,
    'real_time',
  ),
];

const switchRows = (room: LiveRoom): RoomRow[] => {
  const titles: Record<LiveSwitch | 'feeds_public', string> = {
    feeds_public: $t({ defaultMessage: '在购物直播频道公开' }),
    close_like: $t({ defaultMessage: '关闭点赞' }),
    close_goods: $t({ defaultMessage: '关闭货架' }),
    close_comment: $t({ defaultMessage: '关闭评论' }),
    close_replay: $t({ defaultMessage: '关闭回放' }),
    close_share: $t({ defaultMessage: '关闭分享' }),
    close_kf: $t({ defaultMessage: '关闭客服' }),
  };
  return (Object.keys(titles) as (keyof typeof titles)[]).map((field) => ({
    type: 'switch',
    title: titles[field],
    // Only the mini-program has this channel.
    visible: field !== 'feeds_public' || !isOnPlatform(room),
    value: !!room.settings[field],
    follow: (held, isOn) => withSettings(held, { [field]: isOn }),
  }));
};

const pictures = (): Record<LivePicture, { title: string; note: string }> => ({
  img_url: {
    title: $t({ defaultMessage: '封面图' }),
    note: $t({ defaultMessage: '*建议像素1280px*720px，大小不超过4M' }),
  },
  cover_img: {
    title: $t({ defaultMessage: '选择背景图片' }),
    note: $t({ defaultMessage: '*建议像素1080*1920，大小不超过2M' }),
  },
  share_img: {
    title: $t({ defaultMessage: '选择直播间分享图' }),
    note: $t({ defaultMessage: '*建议像素800*640，大小不超过1M' }),
  },
  feeds_img: {
    title: $t({ defaultMessage: '选择购物直播频道封面图' }),
    note: $t({ defaultMessage: '*建议像素800*800，大小不超过100KB' }),
  },
});

const isStored = (picture: PictureText): boolean => typeof picture === 'string' && picture !== '';

/** The details of a room. Each live platform has rows and pictures of its own. */
export const roomGroups = (
  room: LiveRoom,
  change: (update: (held: LiveRoom) => LiveRoom) => void,
  { address, readOnly }: { address: PushAddress; readOnly: boolean },
): FormGroup<LiveRoom>[] => {
  const isVhall = isOnPlatform(room);
  const names: LivePicture[] = isVhall ? ['img_url'] : ['cover_img', 'share_img', 'feeds_img'];
  const { cdn_url } = room.settings;
  return [
    { rows: basicRows(room) },
    {
      rows: isVhall ? [] : hostRows(room, address),
      below: !isVhall && !!cdn_url && (
        <Card styles={{ body: styles.shown }}>
          <GoodsAvatar url={cdn_url} style={styles.picture} />
        </Card>
      ),
    },
    ...names.map((name) => ({
      name,
      rows: [],
      below: (
        <PictureField
          {...pictures()[name]}
          value={room.settings[name]}
          // An audited room keeps its pictures.
          locked={readOnly || (isAudited(room) && isStored(room.settings[name]))}
          onChange={(update) =>
            change((held) => ({ ...held, ...withSettings(held, { [name]: update(held.settings[name]) }) }))
          }
        />
      ),
    })),
    { rows: isVhall ? platformRows(room) : [] },
    { rows: switchRows(room) },
  ];
};

const styles = StyleSheet.create({
  shown: { alignItems: 'center' },
  picture: { width: 200, height: 200 },
});
