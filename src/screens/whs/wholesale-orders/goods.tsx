import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BookingCatalogue } from '#/trade/wholesale/booking/BookingCatalogue';
import { BookingFooter } from '#/trade/wholesale/booking/BookingFooter';
import { useBooking } from '#/trade/wholesale/booking/booking';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Adds goods to a saved order. */
function MoreGoods({ navigation }: ScreenProps) {
  const booking = useBooking();
  const back = { onPress: () => navigate('whs/wholesale-orders/order', { id: booking.key! }) };
  return (
    <BookingCatalogue
      booking={booking}
      navigation={navigation}
      action={{ title: $t({ defaultMessage: '清单' }), ...back }}
      footer={
        <BookingFooter
          booking={booking}
          actions={[{ text: $t({ defaultMessage: '清单' }), type: 'primary', ...back }]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-orders/goods',
  component: MoreGoods,
  options: { title: $t({ defaultMessage: '商品列表' }) },
});
