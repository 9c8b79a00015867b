import { StyleSheet, View } from 'react-native';
import { useToday } from '#/components/hooks/useToday';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Money } from '#/components/money/Money';
import { Page } from '#/components/page/Page';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BookingFooter } from '#/trade/wholesale/booking/BookingFooter';
import { BOOKING_PRICE, changeBooking } from '#/trade/wholesale/booking/booking';
import { BOOKING_TIME } from '#/trade/wholesale/booking/newBooking';
import { LinePrice } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import { cartMoney, orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { auditsAtOnce, cartKind } from '#/trade/wholesale/portal/clientOrder';
import { cart, cartDeliveryDay } from '#/trade/wholesale/portal/dealerCart';
import { showCartResult } from '#/trade/wholesale/portal/orderResult';
import { type WholesaleLine, wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

/** Confirms the cart, with the receiver, the delivery date and a remark. */
function Confirm() {
  const state = useDocumentState(cart, (now) => now);
  const { order } = state;
  const today = useToday();
  // An order of another outlet is sent to the address of that outlet.
  const address = useSession(({ user }) => order.clientFid === user.clientFid && user.clientShipAddr);
  const { amount } = orderTotals(state);
  const submit = useDocumentSubmit(cartKind, cart, showCartResult);
  return (
    <Page>
      <VirtualList
        data={order.details}
        keyExtractor={wholesaleLineKey}
        renderItem={({ item }) => <OrderedGoods line={item} />}
        ListHeaderComponent={
          <>
            <List>
              <ListItem title={$t({ defaultMessage: '客户' })} extra={order.clientName} />
              {!!address && <ListItem title={$t({ defaultMessage: '收货地址' })} extra={address} />}
              <DatePickerItem
                title={$t({ defaultMessage: '交货日期' })}
                mode="date"
                format={BOOKING_TIME}
                value={cartDeliveryDay(order, today)}
                minDate={new Date()}
                onChange={(deadline) => changeBooking(cart, { deadline })}
              />
            </List>
            <DocumentNotes memo={order.orderMemo} onChangeMemo={(orderMemo) => changeBooking(cart, { orderMemo })} />
          </>
        }
      />
      <BookingFooter
        hidable
        booking={cart}
        actions={[
          {
            text: $t({ defaultMessage: '提交订单' }),
            type: 'primary',
            disabled: !amount,
            onPress: () => void submit({ audit: auditsAtOnce() }),
          },
        ]}
      />
    </Page>
  );
}

/** Shows the ordered quantity of a product and its price. */
const OrderedGoods = ({ line }: { line: WholesaleLine }) => (
  <View style={styles.line}>
    <View style={styles.goods}>
      <Text size="h4" color="dark" numberOfLines={2}>
        {line.itemName}
      </Text>
      <LinePrice line={line} />
    </View>
    <View style={styles.sum}>
      <Text size="h4" color="dark">
        {quantityIn(line.itemUseQty, line.itemUseUnit)}
      </Text>
      <Money size="sm" price={cartMoney([line])} authority={BOOKING_PRICE} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: '#fff',
  },
  goods: { flex: 1, gap: whitespace_xs },
  sum: { alignItems: 'flex-end', gap: whitespace_xs },
});

export const StackScreen = defineScreen({
  name: 'dealer/confirm',
  component: Confirm,
  options: { title: $t({ defaultMessage: '确认订单' }) },
});
