import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { createDocument, useDocumentState } from '#/documents/documentStore';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { unitChoice } from '#/documents/lineFields';
import { GoodsIntro, GoodsRows } from '#/screens/dealer/GoodsIntro';
import { changeLine } from '#/services/documents/changeLine';
import { isSameRecord } from '#/services/documents/changes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { product, round } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { Amount } from '#/trade/wholesale/booking/Amount';
import { BOOKING_PRICE, type Booking, changeBooking, orderGoods, useBooking } from '#/trade/wholesale/booking/booking';
import { orderedAs } from '#/trade/wholesale/booking/bookingLines';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { cartMoney } from '#/trade/wholesale/portal/cartMoney';
import { reorderedLine } from '#/trade/wholesale/portal/dealerCart';
import { goodsOfDealerLine, orderUnits } from '#/trade/wholesale/portal/dealerGoods';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  doc: string | undefined;
  item: WholesaleLine;
}

interface Props extends ScreenProps<Params> {
  booking: Booking;
  goods: WholesaleGoods;
}

/**
 * Edits a line of a saved order at today's price. "确定" changes the order, together with the other parts of a kit. An
 * unchanged line keeps the price at which it was ordered.
 */
function OrderLine({ navigation, route, booking, goods }: Props) {
  const { item } = route.params;
  const mayPrice = useMay(BOOKING_PRICE);
  const [start] = useState(() => reorderedLine(item, goods));
  const [copy] = useState(() => {
    const working = createDocument(bookingSlice, `${booking.key}/line`, booking.get());
    orderGoods(working, start);
    return working;
  });
  const [begun] = useState(() => copy.get().order.details);
  const details = useDocumentState(copy, ({ order }) => order.details);
  // A line without a quantity was removed from the order, and may be added again.
  const line = details.find(({ orderDetailNum }) => orderDetailNum === item.orderDetailNum) ?? {
    ...start,
    itemUseQty: 0,
    itemQty: 0,
  };
  const units = orderUnits(line, goods);
  const changeUnit = (name: string) => {
    const unit = units.find(({ label }) => label === name)!;
    orderGoods(copy, changeLine(line, { unit }, orderedAs(goods)).line);
  };
  const isRepriced = round(item.itemPrice, 4) !== round(start.itemPrice, 4);
  const finish = () => {
    // Today's limits may have changed the quantity, and the user has confirmed the shown one.
    const isOther = round(start.itemUseQty, 3) !== round(item.itemUseQty, 3);
    if (!isSameRecord(details, begun) || isOther) changeBooking(booking, { details });
    navigation.goBack();
  };

  return (
    <LineEditor
      head={<GoodsIntro goods={goods} line={line} />}
      fields={[]}
      beside={$t({ defaultMessage: '小计：¥{money}' }, { money: mayPrice ? moneyText(cartMoney([line])) : '***' })}
      entered={details}
      onConfirm={finish}
    >
      <GoodsRows goods={goods} line={start} />
      {isRepriced && mayPrice && (
        <ListItem
          title={$t({ defaultMessage: '下单时单价' })}
          extra={perUnit(`¥${unitPriceText(product(item.itemPrice, item.itemUseRate))}`, item.itemUseUnit)}
        />
      )}
      <ListItem
        title={$t({ defaultMessage: '订货数量' })}
        extra={<Amount booking={copy} line={line} onChange={(changed) => orderGoods(copy, changed)} />}
      />
      <ListItem title={$t({ defaultMessage: '单位' })} extra={unitChoice(line, { unit: changeUnit }, units)} />
      <LineMemo
        line={line}
        placeholder={$t({ defaultMessage: '填写备注' })}
        maxLength={200}
        onChange={(noted) => orderGoods(copy, noted)}
      />
    </LineEditor>
  );
}

function OrderLineScreen(props: ScreenProps<Params>) {
  const booking = useBooking();
  const { item } = props.route.params;
  const found = useLoad(() => goodsOfDealerLine(booking.get().order, item.itemNum), [booking, item]);
  return <Loaded from={found}>{(goods) => <OrderLine {...props} booking={booking} goods={goods} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/order-detail',
  component: OrderLineScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
