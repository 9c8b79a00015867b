import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { Price } from '#/components/money/Price';
import { Loaded } from '#/components/page/Loaded';
import { LineDetails } from '#/documents/LineDetails';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, useBooking } from '#/trade/wholesale/booking/booking';
import { goodsOf } from '#/trade/wholesale/booking/bookingGoods';
import { wholesaleGoodsFacts } from '#/trade/wholesale/goodsFacts';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  doc: string | undefined;
  item: WholesaleLine;
}

interface Props extends ScreenProps<Params> {
  /** Absent if they are no longer sold. */
  goods?: WholesaleGoods;
}

/** Shows one line of a saved order. */
function OrderedLine({ navigation, route, goods }: Props) {
  const { item } = route.params;
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  return (
    <LineDetails
      head={
        <GoodsView
          itemName={item.itemName}
          numberOfLines={2}
          itemSpec={item.itemSpec ?? ''}
          posImageDTOS={goods?.posImageDTOS}
          bordered={false}
          extra={goods && wholesaleGoodsFacts({ goods, line: item, setting, user }, [])}
        >
          <Price
            price={product(item.itemPrice || 0, item.itemUseRate || 1)}
            unit={item.itemUseUnit}
            authority={BOOKING_PRICE}
          />
        </GoodsView>
      }
      facts={[
        [$t({ defaultMessage: '订货单位：' }), item.itemUseUnit],
        [$t({ defaultMessage: '数量：' }), quantityIn(item.itemUseQty)],
        [$t({ defaultMessage: '基本单位：' }), item.itemUnit],
        [$t({ defaultMessage: '基本数量：' }), quantityIn(item.itemQty)],
        [$t({ defaultMessage: '赠品单位：' }), item.itemPresentUnit ?? ''],
        [$t({ defaultMessage: '赠品数量：' }), item.itemPresentUseQty ?? 0],
        [$t({ defaultMessage: '备注：' }), item.itemMemo ?? ''],
      ]}
      total={{ price: item.itemMoney || 0, authority: BOOKING_PRICE }}
      onClose={() => navigation.goBack()}
    />
  );
}

function OrderedLineScreen(props: ScreenProps<Params>) {
  const booking = useBooking();
  const { itemNum } = props.route.params.item;
  const goods = useLoad(async () => ({ goods: await goodsOf(booking.get().order, itemNum) }), [booking, itemNum]);
  return <Loaded from={goods}>{(found) => <OrderedLine {...props} {...found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-orders/order-detail',
  component: OrderedLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
