import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BookingCatalogue } from '#/trade/wholesale/booking/BookingCatalogue';
import { BookingFooter } from '#/trade/wholesale/booking/BookingFooter';
import { useBooking } from '#/trade/wholesale/booking/booking';

function BookingGoods({ navigation }: ScreenProps) {
  const booking = useBooking();
  return (
    <BookingCatalogue
      booking={booking}
      navigation={navigation}
      footer={
        <BookingFooter
          booking={booking}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('whs/wholesale/order'),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale/goods',
  component: BookingGoods,
  options: { title: $t({ defaultMessage: '批发订货' }) },
});
