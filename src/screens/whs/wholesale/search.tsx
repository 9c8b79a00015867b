import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { useBooking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { listedGoods } from '#/trade/wholesale/booking/bookingGoods';
import { WholesaleGoodsCard } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import { searchWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';

export interface Params {
  doc: string | undefined;
  /** Whether a client searches its own goods. */
  dealer?: boolean;
}

const forClients: GoodsQuery = {
  itemWholesaleFlag: true,
  queryWholesaleParameter: true,
  sortField: 'itemSequence',
  sortType: 'asc',
};

function BookingSearch({ route }: ScreenProps<Params>) {
  const { dealer } = route.params ?? {};
  const booking = useBooking();
  const order = useBookingOrder(booking);
  const { enableOnlineWholesale, filterRequestNoStock } = getSession().preferences.filter.wholesale;
  return (
    <GoodsSearch
      searchItems={searchWholesaleGoods}
      query={{
        ...listedGoods(order),
        filterInverytoryAmountZero: filterRequestNoStock,
        itemWholesaleFlag: enableOnlineWholesale || undefined,
        ...(dealer ? forClients : { storehouseNum: order.storehouseNum }),
      }}
      renderItem={(goods) => (
        <WholesaleGoodsCard
          booking={booking}
          goods={goods}
          numberOfLines={2}
          onPress={(pressed, item) =>
            navigate(dealer ? 'dealer/detail' : 'whs/wholesale/detail', { goods: pressed, item, doc: booking.key })
          }
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale/search',
  component: BookingSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
