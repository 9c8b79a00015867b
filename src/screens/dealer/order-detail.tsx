import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { DropDown } from '#/components/picker/DropDown';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { createDocument, useDocumentState } from '#/documents/documentStore';
import { GoodsIntro, GoodsRows } from '#/screens/dealer/GoodsIntro';
import { changeLine } from '#/services/documents/changeLine';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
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
  item: WholesaleLine;
}

interface Props extends ScreenProps<Params> {
  booking: Booking;
  goods: WholesaleGoods;
}

/** A line of a saved order. The order takes what was changed on "确定", with the other members of a kit. */
function OrderLine({ navigation, route, booking, goods }: Props) {
  const { item } = route.params;
  const mayPrice = useMay(BOOKING_PRICE);
  const [start] = useState(() => reorderedLine(item, goods));
  const [copy] = useState(() => {
    const working = createDocument(bookingSlice, `${booking.key}/line`, booking.get());
    orderGoods(working, start);
    return working;
  });
  const details = useDocumentState(copy, ({ order }) => order.details);
  // Without a quantity the line has left the order, and may come back.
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
  const finish = () => {
    changeBooking(booking, { details });
    navigation.goBack();
  };

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsIntro goods={goods} line={line} />
        <List style={styles.list}>
          <ListItem
            title={$t({ defaultMessage: '订货数量' })}
            extra={<Amount booking={copy} line={line} onChange={(changed) => orderGoods(copy, changed)} />}
          />
          <ListItem
            title={$t({ defaultMessage: '单位' })}
            extra={
              <DropDown
                value={line.itemUseUnit}
                data={units.map(({ label }) => ({ label, value: label }))}
                onChange={([name]) => changeUnit(name!)}
              />
            }
          />
          <InputItem
            selectTextOnFocus
            title={$t({ defaultMessage: '备注' })}
            placeholder={$t({ defaultMessage: '填写备注' })}
            maxLength={200}
            value={line.itemMemo ?? ''}
            onChangeText={(itemMemo) => orderGoods(copy, { ...line, itemMemo })}
          />
          <GoodsRows goods={goods} line={start} />
        </List>
      </ScrollView>
      <ActionFooter
        left={
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '小计：¥{money}' }, { money: mayPrice ? moneyText(cartMoney([line])) : '***' })}
          </Text>
        }
        actions={[{ text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: finish }]}
      />
    </Form>
  );
}

function OrderLineScreen(props: ScreenProps<Params>) {
  const booking = useBooking();
  const { item } = props.route.params;
  const found = useLoad(() => goodsOfDealerLine(booking.get().order, item.itemNum), [booking, item]);
  return <Loaded from={found}>{(goods) => <OrderLine {...props} booking={booking} goods={goods} />}</Loaded>;
}

const styles = StyleSheet.create({ list: { marginTop: whitespace } });

export const StackScreen = defineScreen<Params>({
  name: 'dealer/order-detail',
  component: OrderLineScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
