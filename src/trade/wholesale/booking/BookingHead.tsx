import { List } from '#/components/list/List';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import type { Fact } from '#/documents/DocumentRow';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { OrderNotes } from '#/documents/OrderNotes';
import { navigate } from '#/services/navigation/rootNavigation';
import { yuanText } from '#/services/numbers/moneyText';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, type Booking, changeBooking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { BOOKING_TIME, bookingDeliveryDay } from '#/trade/wholesale/booking/newBooking';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { SellerAndPayment } from '#/trade/wholesale/SellerAndPayment';

interface Props {
  booking: Booking;
  isEditable: boolean;
  /** Facts that are shown above the usual ones. */
  facts?: readonly (Fact | false | undefined)[];
}

/** The client, delivery time and payment of an order. */
export function BookingHead({ booking, isEditable, facts = [] }: Props) {
  const order = useBookingOrder(booking);
  const freight = useDocumentState(booking, (state) => orderTotals(state).freight);
  const setting = useSession((state) => state.setting);
  const change = (changes: Parameters<typeof changeBooking>[1]) => changeBooking(booking, changes);
  const { deadline, startTime, endTime } = order;
  const choosePayment = () => navigate('whs/wholesale/pay', { order, onChange: isEditable ? change : undefined });

  return (
    <>
      <InfoCard
        facts={[
          ...facts,
          [$t({ defaultMessage: '客户' }), order.clientName],
          [$t({ defaultMessage: '仓库' }), order.storehouseName],
          !!freight && [$t({ defaultMessage: '运费' }), yuanText(freight)],
        ]}
      />
      <List>
        {setting.enableWholesaleDay ? (
          <>
            <DatePickerItem
              title={$t({ defaultMessage: '配送开始时间' })}
              mode="datetime"
              format={BOOKING_TIME}
              value={startTime}
              disabled={!isEditable}
              extra="--"
              onChange={(time) => change({ startTime: time, ...(endTime && endTime < time && { endTime: undefined }) })}
            />
            <DatePickerItem
              title={$t({ defaultMessage: '配送结束时间' })}
              mode="datetime"
              format={BOOKING_TIME}
              value={endTime}
              disabled={!isEditable}
              extra="--"
              minDate={startTime ? new Date(startTime.replace(' ', 'T')) : undefined}
              onChange={(time) => change({ endTime: time })}
            />
          </>
        ) : (
          <DatePickerItem
            title={$t({ defaultMessage: '交货日期' })}
            mode="date"
            format={BOOKING_TIME}
            value={deadline}
            defaultDate={bookingDeliveryDay(setting)}
            disabled={!isEditable}
            extra="--"
            onChange={(day) => change({ deadline: day })}
          />
        )}
        <SellerAndPayment
          order={order}
          isEditable={isEditable}
          onChange={change}
          payment={{ type: order.wholesaleBookPayType, money: order.wholesaleBookPayMoney }}
          priceRight={BOOKING_PRICE}
          openPayment={choosePayment}
        />
      </List>
      <OrderNotes order={order} onChange={change} editable={isEditable} />
    </>
  );
}
