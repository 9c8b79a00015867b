import { moveItem } from '#/components/list/moveItem';
import { askText, confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import type { Step } from '#/documents/steps';
import { $t } from '#/services/text/intl';
import {
  deleteLiveProduct,
  liveFindProduct,
  onSaleLiveProduct,
  pushLiveProduct,
  type RoomGoods,
  sortLiveProduct,
} from '#/trade/mall/live/liveRoomService';

/** Goods in a room, with all that their steps depend on. */
export interface GoodsAt {
  room: number;
  goods: RoomGoods;
  all: readonly RoomGoods[];
  /** Rooms of the platform have numbered goods; rooms of the mini-program have sorted ones. */
  isVhall: boolean;
  /** The number that was typed. */
  serial?: number;
}

const placeOf = ({ goods, all }: GoodsAt): number => all.findIndex(({ id }) => id === goods.id);
const idsOf = ({ room, goods }: GoodsAt) => ({ id: room, product_id: goods.id });

const onSale = (text: string, on_sale: boolean): Step<GoodsAt> => ({
  text,
  isOffered: ({ goods }) => !!goods.on_sale !== on_sale,
  act: (at) => onSaleLiveProduct({ ...idsOf(at), on_sale }),
});

/** A step that moves goods to the place that `to` returns. Not offered where they are already there. */
const move = (text: string, to: (place: number, last: number) => number): Step<GoodsAt> => {
  const target = (at: GoodsAt) => to(placeOf(at), at.all.length - 1);
  return {
    text,
    isOffered: (at) => !at.isVhall && target(at) !== placeOf(at),
    // Reads the goods again, as the whole order is sent, also with goods that others have added or moved.
    async act(at) {
      const now = { ...at, all: await liveFindProduct({ id: at.room }) };
      if (placeOf(now) < 0) throw new Error($t({ defaultMessage: '商品已变化，请返回后刷新' }));
      await sortLiveProduct({
        id: at.room,
        product_ids: moveItem(now.all, placeOf(now), target(now)).map(({ id }) => id),
      });
    },
  };
};

const asksForNumber = async (at: GoodsAt) => {
  const typed = await askText($t({ defaultMessage: '排序序号' }), {
    defaultValue: String(at.goods.serial_num ?? ''),
    keyboardType: 'number-pad',
    required: true,
    refuse: (text) => (/^\d+$/.test(text) ? undefined : $t({ defaultMessage: '请输入数字' })),
  });
  return typed === undefined ? false : ({ doc: { ...at, serial: Number(typed) }, next: 'goOn' } as const);
};

export const roomGoodsSteps = (): Step<GoodsAt>[] => [
  onSale($t({ defaultMessage: '下架' }), false),
  onSale($t({ defaultMessage: '上架' }), true),
  {
    text: $t({ defaultMessage: '推送' }),
    isOffered: ({ goods }) => !!goods.on_sale,
    act: (at) => pushLiveProduct(idsOf(at)),
    // Only viewers see it.
    after: () => void Toast.success($t({ defaultMessage: '操作成功' }), 2),
  },
  {
    text: $t({ defaultMessage: '排序序号' }),
    isOffered: ({ isVhall }) => isVhall,
    checks: [asksForNumber],
    act: (at) => sortLiveProduct({ ...idsOf(at), serial_num: at.serial! }),
  },
  move($t({ defaultMessage: '上移' }), (place) => Math.max(place - 1, 0)),
  move($t({ defaultMessage: '下移' }), (place, last) => Math.min(place + 1, last)),
  move($t({ defaultMessage: '置顶' }), () => 0),
  move($t({ defaultMessage: '置底' }), (_, last) => last),
  {
    text: $t({ defaultMessage: '删除' }),
    isOffered: () => true,
    checks: [() => confirm($t({ defaultMessage: '请确认是否从直播间移除该商品?' }))],
    act: (at) => deleteLiveProduct(idsOf(at)),
  },
];
