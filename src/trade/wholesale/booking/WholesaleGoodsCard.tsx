import { memo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { primary_color, whitespace_xs } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { PricedAmount } from '#/documents/PricedAmount';
import { nextDetailNum } from '#/services/documents/lineNumber';
import { GRADED } from '#/services/goods/gradeOver';
import { product } from '#/services/numbers/round';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { Amount, type AmountHandle } from '#/trade/wholesale/booking/Amount';
import { BOOKING_PRICE, type Booking, orderGoods, orderLine } from '#/trade/wholesale/booking/booking';
import { GiftTag } from '#/trade/wholesale/GiftTag';
import { wholesaleGoodsFacts } from '#/trade/wholesale/goodsFacts';
import {
  createWholesaleLine,
  refreshed,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import { atWholesalePolicyPrice } from '#/trade/wholesale/wholesalePrices';
import { entryBounds } from '#/trade/wholesale/wholesaleQuantityRules';

interface Props {
  booking: Booking;
  goods: WholesaleGoods;
  onPress: (goods: WholesaleGoods, line: WholesaleLine) => void;
  /** The number of lines for the name. */
  numberOfLines?: number;
}

/** A product with the quantity that is already in the order. */
export const WholesaleGoodsCard = memo(function WholesaleGoodsCard({ booking, goods, onPress, numberOfLines }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const isClient = user.userType === WHOLESALE_USER;
  const layout = useSession(({ preferences }) => preferences.goodsLayout[isClient ? 'wholesale' : 'wholesaleBook']);
  // Keeps the number of the new line, so that two quick presses don't create two lines.
  const [orderDetailNum] = useState(nextDetailNum);
  const known = useDocumentState(booking, ({ order: { details } }) =>
    details.find(({ itemNum }) => itemNum === goods.itemNum),
  );
  const line = known
    ? refreshed(known, goods)
    : atWholesalePolicyPrice({ ...createWholesaleLine(goods, setting, user), orderDetailNum });
  const amount = useRef<AmountHandle>(null);

  const press = () => {
    const open = () => onPress(goods, line);
    if (goods.itemType === GRADED) open();
    else amount.current?.preCheck(open);
  };

  const change = (changed: WholesaleLine | WholesaleLine[]) => {
    const lines = [changed].flat();
    if (
      isClient &&
      setting.unableOrderZeroPriceItem &&
      lines.some(({ itemUseQty, itemUsePrice }) => itemUseQty > 0 && !itemUsePrice)
    ) {
      return Modal.error($t({ defaultMessage: '商品单价异常，请联系商家' }));
    }
    if (Array.isArray(changed)) orderGoods(booking, changed);
    else orderLine(booking, changed);
  };

  const isShort = entryBounds(line, setting, user).isCapped && !((line.itemInventoryQty ?? 0) > 0);
  // The goods of clients only have the price that the promotion gives to an order.
  const isSpecial = !!(goods.itemWholesaleSpecialPrice || goods.policyPrice);
  return (
    <CardPress onPress={press}>
      <GoodsView
        itemName={goods.itemName}
        marks={`${isShort ? $t({ defaultMessage: '【缺货】' }) : ''}${isSpecial ? $t({ defaultMessage: '【促】' }) : ''}`}
        posImageDTOS={goods.posImageDTOS}
        newFlag={goods.newItem}
        numberOfLines={numberOfLines}
        extra={[
          ...wholesaleGoodsFacts({ goods, line, setting, user }, layout),
          isClient && <Labels key="labels" goods={goods} />,
        ]}
      >
        <PricedAmount price={<LinePrice line={line} />}>
          <Amount ref={amount} booking={booking} line={line} onChange={change} />
        </PricedAmount>
        <GiftTag line={line} />
      </GoodsView>
    </CardPress>
  );
});

/** The price of the line. With a promotion the standard price is shown beside it, struck through. */
export function LinePrice({ line }: { line: WholesaleLine }) {
  const { itemStdPrice, itemPrice, itemUsePrice, itemUseRate, itemUseUnit, itemGradeNum } = line;
  const isPromoted = !!itemStdPrice && itemPrice !== itemStdPrice && !itemGradeNum;
  return (
    <Price
      price={isPromoted ? product(itemStdPrice, itemUseRate) : itemUsePrice}
      policyPrice={isPromoted ? itemUsePrice : undefined}
      unit={itemUseUnit}
      authority={BOOKING_PRICE}
    />
  );
}

const Labels = ({ goods: { appItemLabels = [] } }: { goods: WholesaleGoods }) => (
  <View style={styles.labels}>
    {appItemLabels.slice(0, 3).map(({ itemLabelNum, itemLabelName }) => (
      <Text key={itemLabelNum} size="sm" color="primary" style={styles.label}>
        {itemLabelName}
      </Text>
    ))}
  </View>
);

const styles = StyleSheet.create({
  labels: { flexDirection: 'row', gap: whitespace_xs, marginTop: whitespace_xs },
  label: {
    paddingHorizontal: whitespace_xs,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 2,
    borderColor: primary_color,
  },
});
