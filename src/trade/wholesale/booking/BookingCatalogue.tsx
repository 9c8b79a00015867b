import type { ReactNode } from 'react';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { openLine } from '#/documents/openLine';
import { readSoon } from '#/documents/unusual';
import { getLabels } from '#/services/goods/goodsService';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Booking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { findScannedBookingGoods, listedGoods } from '#/trade/wholesale/booking/bookingGoods';
import { WholesaleGoodsCard } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import {
  catalogueFields,
  catalogueMenu,
  catalogueQuery,
  initialCatalogueFilter,
  keepSwitches,
  specialQuery,
  wholeCatalogue,
} from '#/trade/wholesale/catalogueFilter';
import { getLevelCategories } from '#/trade/wholesale/portal/dealerService';
import { getWholesaleGoods, searchWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';
import { scannedWholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** Returns the menu of a client's catalogue, and the labels for its filter. */
async function loadMenu(clientFid: string, branchNum: number) {
  const { user } = getSession();
  const [labels, ownLabels, tree] = await Promise.all([
    readSoon(getLabels(2)),
    readSoon(getLabels(2, branchNum)),
    getLevelCategories({
      branchNum: user.branchNum,
      itemDepartment: user.appUserDepartment,
      filterItemTypeQuery: '4,5,11',
      filterType: '批发',
      clientFid,
    }),
  ]);
  return { labels, menu: catalogueMenu(ownLabels, tree) };
}

interface Props {
  booking: Booking;
  navigation: ScreenNavigation;
  footer: ReactNode;
  /** A button in the title bar, after search and filter. */
  action?: { title: string; onPress: () => void };
}

/** The goods that staff can order for a client, with categories, search and scanner. */
export function BookingCatalogue({ booking, navigation, footer, action }: Props) {
  const { key: doc } = booking;
  const order = useBookingOrder(booking);
  const { clientFid, branchNum } = order;
  const { data } = useLoad(() => loadMenu(clientFid, branchNum), [clientFid, branchNum], {
    onError: tellFailure,
  });
  const filter = useFilter({
    defaultValue: wholeCatalogue,
    initialValue: initialCatalogueFilter(),
    data: catalogueFields(data?.labels ?? []),
    onChange: keepSwitches,
  });
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('whs/wholesale/search', { doc }),
    },
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
    ...(action ? [action] : []),
  ]);

  return (
    <>
      <GoodsEntry
        categories={data?.menu ?? []}
        query={{ ...listedGoods(order), storehouseNum: order.storehouseNum, ...catalogueQuery(filter.state) }}
        getItems={(category, page, limit, asked) => {
          const special = specialQuery(category);
          return special
            ? searchWholesaleGoods('', page, limit, { ...asked, ...special })
            : getWholesaleGoods(category, page, limit, asked);
        }}
        getItemByScan={(code) => findScannedBookingGoods(order, code)}
        lines={order.details}
        renderItem={(goods) => (
          <WholesaleGoodsCard
            booking={booking}
            goods={goods}
            numberOfLines={2}
            onPress={(pressed, item) => navigate('whs/wholesale/detail', { goods: pressed, item, doc })}
          />
        )}
        onScan={(goods, code) => {
          const item = scannedWholesaleLine(booking.get().order.details, goods, code);
          openLine('whs/wholesale/detail', { goods, item, doc });
        }}
        hearsFor={['whs/wholesale/search', 'whs/wholesale/detail', 'whs/wholesale/order']}
        footer={footer}
      />
      {filter.modal}
    </>
  );
}
