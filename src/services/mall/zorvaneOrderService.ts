import { type MallEnvelope, type MallPage, type MallPaging, type MallSort, mall, whole } from '#/services/mall/mall';

/** A text or a picture that is laid over a poster; more fields say where. */
export interface PosterMark {
  /** In the notation `rgb(…)` or `rgba(…)`. */
  font_color?: string;
  /** The mark is a picture. */
  image_watermark?: boolean;
  /** The mark is this text. */
  content?: string;
}

export interface MallSettings {
  enable_face_to_face_pay?: boolean;
  self_shipped_order_settings?: {
    image_url?: string;
    image_width?: number;
    image_height?: number;
    watermark_details?: PosterMark[];
  };
  enable_promotion_start_remind?: boolean;
  not_allow_change_pick_branch?: boolean;
  order_no_masking?: boolean;
}
export const systemSettingRead = mall.get<MallSettings>('systemsetting.read');
/** Set up where the mall belongs to an enterprise WeChat; screens ask for nothing else about it. */
export const readwecomsuit = mall.get<{ id?: number } | undefined>('wecomsuit.read');

interface DeliveryChannel {
  delivery_id: string;
  delivery_name: string;
}
const deliveryChannels = mall.getList<DeliveryChannel & { label: string; value: string }, { order_id: string }>(
  'saleorder.deliverychannel.find',
  {
    read: (channels: DeliveryChannel[]) =>
      channels.map((each) => ({ ...each, label: each.delivery_name, value: each.delivery_id })),
  },
);
export const findDeliveryChannel = (order_id: string) => deliveryChannels({ order_id });

export interface MallSaleOrder {
  sale_order_detail_dtos?: { param?: { express_no?: string } }[];
  type?: string;
  pick_branch_id?: number;
  process_literal_map?: Record<string, string>;
  [field: string]: unknown;
}
const readOrder = mall.get<MallEnvelope<MallSaleOrder>, { id: string; detail: boolean }>('saleorder.read', whole);
export const readSaleOrderDetail = (id: string, detail: boolean) => readOrder({ id, detail });

/** An empty list asks for all; "YYYY-MM-DD HH:mm:ss" from and to. */
export interface MallOrderQuery extends MallPaging {
  created_at?: [string, string];
  display_states?: string[];
  pick_types?: string[];
  pick_branch_ids?: number[];
  orders?: MallSort;
  types?: [string];
  advanced?: boolean | null;
  started_pick?: boolean | null;
  overdue?: boolean | null;
  part_picked?: boolean | null;
  id_or_pick_name_or_pick_phone_or_product_name?: string;
}
export const querySaleOrderPage = mall.post<MallPage<MallSaleOrder>, MallOrderQuery>('saleorder.page');

type Sums<Group extends string> = Record<`${Group}_${'count' | 'product_count' | 'payment_money'}`, number>;
/** Orders, goods and money of all orders, and of each group that has any. */
type OrderTotals = Sums<'total'> & Partial<Sums<'wait_distribution' | 'wait_pick' | 'wait_ship' | 'ship' | 'complete'>>;
export const querySaleOrderNumberPage = mall.post<MallEnvelope<OrderTotals>, MallOrderQuery>(
  'saleorder.number.page',
  whole,
);

interface RefundQuery extends MallPaging {
  pick_branch_ids?: number[];
  start_at?: [string, string];
  refund_states?: string[];
  id_or_phone?: string;
}
export const getMallOrders = mall.post<MallEnvelope<MallPage<MallSaleOrder>>, RefundQuery>('saleorder.find', whole);

/** Printed before and not asked to print again. */
export const ALREADY_PRINTED = -18;
const print = mall.post<unknown, { order_id: string; repeat: boolean }>('saleorder.print');
export const saleOrderPrint = (order_id: string, repeat = false) => print({ order_id, repeat });

export interface WeightDifference {
  branch_id: number;
  order_id: string;
  items: { item_id: number; total_weight: number; weight_diff_flag: boolean }[];
}
/** 666 asks the user to confirm a refund or a further payment. */
export const queryweightdiffpay = mall.post<MallEnvelope<{ code: number; msg?: string }>, WeightDifference>(
  'weightdiffpay.query',
  whole,
);
export const weightdiffpayService = mall.post<MallEnvelope<{ code: number; msg?: string }>, WeightDifference>(
  'weightdiffpay.pay',
  whole,
);

interface Distribution {
  id: string;
  branch_id: number;
  details: { detail_num: number; product_id: number; variant_id: number; product_name: string; variant: string }[];
}
export const startDistributionService = mall.post<unknown, Distribution>('saleorder.distribution.start');
export const cancelDistributionService = mall.post<unknown, { id: string; detail_num: number }>(
  'saleorder.distribution.cancel',
);
export const completeDistributionService = mall.post<unknown, { id: string }>('saleorder.distribution.complete');

/** Express companies by name, with their codes. */
export const expressCompany = mall.get<Record<string, string>>('express.company.map');
export const findExpressCompany = mall.getList<{ label: string; value: string }>('express.company.find');

interface TrackingStep {
  /** In milliseconds. */
  action_time: number;
  action_msg: string;
}
export const expressPackageRead = mall.post<
  { path_item_list: TrackingStep[] },
  { id: string; express_no: string; company: string }
>('express.package.read');
export const expressPackageAdd = mall.post<
  unknown,
  { order_id: string; detail_nums: number[]; company_name: string; express_no: string }
>('express.package.add');

interface Delivery {
  order_id: string;
  delivery_id: string;
  weight: number;
}
/** What a courier would ask for the way. */
export const deliveryPrecreate = mall.post<MallEnvelope<number>, Delivery>('delivery.precreate', whole);
export const deliveryCreate = mall.post<unknown, Delivery>('delivery.create');
const riderPosition = mall.get<{ rider_name: string; rider_phone: string }, { order_id: string }>(
  'delivery.rider.position',
);
export const getriderposinfoServer = (order_id: string) => riderPosition({ order_id });

const approve = mall.post<unknown, { id: string }>('refundorder.approve');
export const approveMallRefund = (id: string) => approve({ id });
export const rejectMallRefund = mall.post<unknown, { id: string; reject_reason: string }>('refundorder.reject');
