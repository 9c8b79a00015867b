import dayjs from 'dayjs';
import { navigate } from '#/services/navigation/rootNavigation';
import { findBalanceUnit } from '#/trade/payment/ownUnits';
import { orderOf, type Payment, say } from '#/trade/payment/payment';

/** Shows how the balance for an order was calculated. */
export async function openCalculation(payment: Payment): Promise<void> {
  const order = orderOf(payment);
  const unit = await findBalanceUnit().catch(say);
  const day = (date: dayjs.Dayjs) => date.format('YYYY-MM-DD');
  navigate('fund/contact/calculate-detail', {
    groupName: order.dst_group_name,
    searchUnit: { id: order.dst_unit_id, name: order.dst_unit_name },
    business_type: order.business_type,
    // 2 means by settlement unit.
    calculationType: unit ? 2 : 1,
    defaultDate: { start: day(dayjs().subtract(7, 'day')), end: day(dayjs()), type: '自定义' },
    defaultGroup: { id: order.src_group_id },
  });
}
