import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Step } from '#/documents/steps';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { isRefunded, linesOf } from '#/trade/mall/saleOrder/saleOrder';
import { showOrderDone } from '#/trade/mall/saleOrder/saleOrderSteps';
import { type DeliveryOption, deliveryCreate, expressPackageAdd, wayOf } from '#/trade/mall/saleOrder/shipping';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** How an order, or one of its lines, is sent. */
export interface Shipment {
  order: ZorvaneSaleOrder;
  /** The number of the line, if only one is sent. */
  line?: number;
  /** By express: "none" for goods that need no logistics. */
  express_type?: 'express' | 'none';
  company_name?: string;
  /** Waybill numbers as they were typed. */
  numbers: readonly string[];
  /** The delivery channel, for a rider. */
  channel?: DeliveryOption;
  /** In kg. */
  weight?: number;
  /** The delivery fee of the channel. */
  fee?: number;
}

export const weightOf = (order: ZorvaneSaleOrder): number => sum(linesOf(order).map(({ weight }) => weight ?? 0));

export const expressNo = ({ numbers }: Pick<Shipment, 'numbers'>): string =>
  numbers
    .map((number) => number.trim())
    .filter(Boolean)
    .join(';');

/** The lines to send, without refunded ones. */
const sentLines = ({ order, line }: Shipment) =>
  linesOf(order).filter((each) => !isRefunded(each) && (line === undefined || each.detail_num === line));

/** Whether the order has been sent or refunded since the form was opened, by an earlier try or by a colleague. */
export function isSent(shipment: Shipment, order: ZorvaneSaleOrder): boolean {
  const lines = sentLines({ ...shipment, order });
  return wayOf(order) !== wayOf(shipment.order) || !lines.length || lines.some(({ param }) => param?.express_id);
}

type ShipmentCheck = DocumentCheck<Shipment, void>;

/** Reads the order again: the buyer may have asked for a refund, or a colleague may have sent it. */
const readsAgain: ShipmentCheck = async (shipment) => {
  const order = await readSaleOrderDetail(shipment.order.id);
  if (isSent(shipment, order)) throw new Error($t({ defaultMessage: '订单状态已改变' }));
  return { doc: { ...shipment, order }, next: 'goOn' };
};

/** Leaves out a typed waybill where no logistics are needed. The form keeps it. */
const parcelOf = (shipment: Shipment) =>
  shipment.express_type === 'none'
    ? { company_name: undefined, express_no: '' }
    : { company_name: shipment.company_name, express_no: expressNo(shipment) };

/** Sends the order by express, or marks it as sent without logistics. */
export const shipByExpress = (): Step<Shipment> => ({
  text: $t({ defaultMessage: '确认发货' }),
  isOffered: () => true,
  checks: [
    ({ express_type, company_name }) =>
      express_type === 'none' || !!company_name || $t({ defaultMessage: '请选择物流公司' }),
    (shipment) => shipment.express_type === 'none' || !!expressNo(shipment) || $t({ defaultMessage: '请输入物流单号' }),
    () => confirm($t({ defaultMessage: '请确认是否发货？' }), { title: $t({ defaultMessage: '快递发货' }) }),
    readsAgain,
  ],
  act: (shipment) =>
    expressPackageAdd({
      order_id: shipment.order.id,
      detail_nums: sentLines(shipment).map(({ detail_num }) => detail_num),
      ...parcelOf(shipment),
    }),
  after: showOrderDone,
});

/** Calls a rider for the order. */
export const shipByRider = (): Step<Shipment> => ({
  text: $t({ defaultMessage: '确认发货' }),
  isOffered: () => true,
  checks: [
    ({ weight }) => {
      if (!weight) Toast.fail($t({ defaultMessage: '发货重量不可为空' }));
      return !!weight;
    },
    readsAgain,
  ],
  act: ({ order, weight = 0, channel }) =>
    deliveryCreate({ order_id: order.id, weight, delivery_id: channel?.delivery_id }),
  after: showOrderDone,
});
