import dayjs from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { isYetToFetch, linesOf } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

const DAY = 'YYYY-MM-DD';

export const isCycle = ({ type }: ZorvaneSaleOrder): boolean => type === 'CYCLE_PURCHASE';

/** Returns the days of a delivery. One that was put off has its old day and the new one. */
function daysOf({ param }: ZorvaneSaleOrderDetail): string[] {
  const { cycle_date: day, cycle_delay_day: later = 0 } = param ?? {};
  if (!day) return [];
  return later > 0 ? [day, dayjs(day).add(later, 'day').format(DAY)] : [day];
}

const today = (): string => dayjs(serverNow()).format(DAY);

/** Counts the deliveries of today. One that was put off counts on both of its days. */
export const deliveriesToday = (order: ZorvaneSaleOrder): number =>
  linesOf(order)
    .flatMap(daysOf)
    .filter((day) => day === today()).length;

/** Whether a delivery may leave: on its day, or later if the buyer hasn't got it yet. */
export const isDueNow = (line: ZorvaneSaleOrderDetail): boolean => {
  const days = daysOf(line);
  return days.includes(today()) || (isYetToFetch(line) && days.length > 0 && days.every((day) => day < today()));
};
