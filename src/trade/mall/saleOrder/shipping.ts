import { afterLook } from '#/documents/takeOnce';
import { mall } from '#/services/mall/mall';
import { HAND_OVER } from '#/trade/mall/saleOrder/orderRights';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

// By express

/** Express companies by name, with their codes. */
export const expressCompany = mall.get<Record<string, string>>('express.company.map');
export const findExpressCompany = mall.getList<{ label: string; value: string }>('express.company.find');

interface ZorvaneExpressTrack {
  /** `action_time` is in milliseconds. */
  path_item_list?: { action_time: number; action_msg: string }[];
}
/** The code of a reply when the company has used up its quota of look-ups. */
export const NO_LOOK_UPS_LEFT = 60002;
export const expressPackageRead = mall.post<
  ZorvaneExpressTrack | undefined,
  { id: string; express_no: string; company: string }
>('express.package.read');

interface Parcel {
  order_id: string;
  /** The lines in the parcel. */
  detail_nums: number[];
  /** Both are empty for goods that need no logistics. */
  company_name?: string;
  /** Waybill numbers, joined by ";". */
  express_no?: string;
}
/** Adds a parcel. The mall would ship a line twice, also in another parcel, so the last one is looked up first. */
export const expressPackageAdd = afterLook({
  name: 'parcel',
  about: ({ order_id }) => order_id,
  call: mall.post<void, Parcel>('express.package.add', { right: HAND_OVER }),
  async look({ order_id, detail_nums }, before: number[] = detail_nums) {
    const { sale_order_detail_dtos: lines = [] } = await readSaleOrderDetail(order_id);
    const isShipped = before.every((sent) =>
      lines.some((line) => line.detail_num === sent && !!line.param?.express_id),
    );
    return isShipped || before;
  },
});

// By rider

interface DeliveryChannel {
  delivery_id: string;
  delivery_name: string;
  /** The channel can estimate its fee. */
  support?: boolean;
}
export type DeliveryOption = DeliveryChannel & { label: string; value: string };
const deliveryChannels = mall.getList<DeliveryOption, { order_id: string }>('saleorder.deliverychannel.find', {
  read: (channels: DeliveryChannel[]) =>
    channels.map((each) => ({ ...each, label: each.delivery_name, value: each.delivery_id })),
});
export const findDeliveryChannel = (order_id: string) => deliveryChannels({ order_id });

interface Delivery {
  order_id: string;
  /** The channel; the mall chooses one unless given. */
  delivery_id?: string;
  /** In kg. */
  weight: number;
}
/** Returns the fee of a rider, in yuan. */
export const deliveryPrecreate = mall.post<number | undefined, Delivery>('delivery.precreate');
/** Returns a mark that changes when the order is sent. */
export const wayOf = ({ display_state, delivery_logs }: ZorvaneSaleOrder): string =>
  `${display_state}/${delivery_logs?.length ?? 0}`;
/** Calls a rider. A second call would send a second rider. */
export const deliveryCreate = afterLook({
  name: 'delivery',
  about: ({ order_id }) => order_id,
  call: mall.post<void, Delivery>('delivery.create', { right: HAND_OVER }),
  look: async ({ order_id }) => wayOf(await readSaleOrderDetail(order_id)),
});

interface ZorvaneRiderInfo {
  rider_name: string;
  rider_phone: string;
}
const riderPosition = mall.get<ZorvaneRiderInfo | undefined, { order_id: string }>('delivery.rider.position');
export const getriderposinfoServer = (order_id: string) => riderPosition({ order_id });
