import dayjs from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { isYetToFetch, linesOf } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

const DAY = 'YYYY-MM-DD';

export const isCycle = ({ type }: ZorvaneSaleOrder): boolean => type === 'CYCLE_PURCHASE';

/** The deliveries of a cycle purchase. One that was put off stands on its old day, and once more on the new one. */
function handleCycleOrderDetails(order: ZorvaneSaleOrder): ZorvaneSaleOrderDetail[] {
  const lines = linesOf(order);
  const putOff = lines.flatMap((line) => {
    const { cycle_date: orgin_date, cycle_delay_day: days = 0 } = line.param ?? {};
    if (!(days > 0)) return [];
    const cycle_date = dayjs(orgin_date).add(days, 'day').format(DAY);
    return { ...line, param: { ...line.param, cycle_date, orgin_date, cycle_delay_day: 0 } };
  });
  return [...lines, ...putOff];
}

const today = (): string => dayjs(serverNow()).format(DAY);

/** Counts a delivery that was put off on both of its days. */
export const deliveriesToday = (order: ZorvaneSaleOrder): number =>
  handleCycleOrderDetails(order).filter(({ param }) => param?.cycle_date === today()).length;

export const isDueNow = (line: ZorvaneSaleOrderDetail, order: ZorvaneSaleOrder): boolean =>
  deliveriesToday({ ...order, sale_order_detail_dtos: [line] }) > 0;

/** What the buyer of a cycle purchase has yet to get on other days. */
export const deliveriesLater = (order: ZorvaneSaleOrder): number =>
  isCycle(order) ? linesOf(order).filter((line) => isYetToFetch(line) && !isDueNow(line, order)).length : 0;
