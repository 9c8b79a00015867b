import type { OmsShopOrder } from '#/services/mall/omsOrderService';

const control = (...codes: number[]): string => String.fromCharCode(...codes);
/** Removes control characters from the data of the selling platform. */
const plain = (value: string | number | undefined): string => String(value || '').replace(/\p{Cc}/gu, ' ');
const orDash = (value: string | number | undefined): string => plain(value) || '-';

const SHIPPING: Record<number, string> = { 1: '快递发货', 2: '门店自提' };
const WINDOW: Record<number, string> = { 2: '预计自提时间:', 3: '期望送达时间:' };

const NORMAL_SIZE = control(29, 33, 0, 0);
const RULE = '-'.repeat(32);
const COLUMN_GAP = '\t\t\t';

/**
 * Returns the slip that the handheld prints automatically for a new order. Its control codes are characters of the
 * text.
 */
export function getESC(order: OmsShopOrder): string {
  const shipping = Number(order.shipping_type);
  const times = order.formatted_expected_delivery_time;
  const window = times?.length && WINDOW[shipping] ? [WINDOW[shipping] + orDash(times.join('~'))] : [];
  return [
    // The printers in use expect these extra characters after the size commands.
    control(29, 33, 1, 16),
    control(27, 97, 1),
    control(27, 69, 1),
    control(27, 51, 6),
    `#${orDash(order.seq)}#${orDash(order.platform_str)}`,
    NORMAL_SIZE,
    `门店名称:${orDash(order.store_name)}`,
    control(27, 69, 0),
    SHIPPING[shipping] ?? '同城配送',
    control(27, 97, 0),
    ...window,
    `单号:${orDash(order.display_order_id)}`,
    `下单时间:${orDash(order.created_at)}`,
    RULE,
    '品名[规格]',
    `单价${COLUMN_GAP}数量`,
    control(27, 51, 0),
    ...(order.order_items ?? []).flatMap(({ title, price, num }) => [
      plain(title),
      orDash(price) + COLUMN_GAP + orDash(num),
    ]),
    RULE,
    control(27, 97, 2),
    `优惠信息：${orDash(order.adjustment_total)}元`,
    `原价：${orDash(order.original_price)}元`,
    control(29, 33, 2),
    control(27, 69, 1),
    `实付：${orDash(order.payment)}元`,
    NORMAL_SIZE,
    control(27, 69, 0),
    `退款：${orDash(order.refund_amount)}元`,
    ' ',
    ' ',
    control(27, 64),
  ]
    .map((element) => `${element}\r\n`)
    .join('');
}
