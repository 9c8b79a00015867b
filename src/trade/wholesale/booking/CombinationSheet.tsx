import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Price } from '#/components/money/Price';
import { mayDropChanges } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Popup } from '#/components/overlay/Popup';
import { Toast } from '#/components/overlay/Toast';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { isSameEntry } from '#/services/documents/sameEntry';
import { GRADED } from '#/services/goods/gradeOver';
import { moneyText } from '#/services/numbers/moneyText';
import { product, quotient, round, sum } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, type Booking } from '#/trade/wholesale/booking/booking';
import { ordered } from '#/trade/wholesale/booking/bookingLines';
import { type Combination, memberLines } from '#/trade/wholesale/booking/combination';
import { QuantityEntry } from '#/trade/wholesale/booking/QuantityEntry';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { ordersByGrade, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { isMultipleOf } from '#/trade/wholesale/wholesaleQuantityRules';

interface Props {
  combination: Combination;
  booking: Booking;
  /** Receives all members, including those without a quantity. */
  onConfirm: (lines: WholesaleLine[]) => void;
  onClosed: () => void;
}

/** A sheet to order the parts of a kit or the grades of graded goods together. */
export function CombinationSheet({ combination, booking, onConfirm, onClosed }: Props) {
  const { main } = combination;
  const user = useSession((state) => state.user);
  const [isOpen, setOpen] = useState(true);
  const [begun] = useState(() => memberLines(combination, booking.get().order));
  const [lines, setLines] = useState(begun);
  const isByGrade = main.itemType === GRADED && ordersByGrade(user);
  const close = () => setOpen(false);
  const leave = async () => {
    if (isSameEntry(lines, begun) || (await mayDropChanges())) close();
  };

  const change = (changed: WholesaleLine, itemUseQty: number) => {
    const isMore = itemUseQty > changed.itemUseQty;
    if (isByGrade && isMore && lines.some((line) => line !== changed && line.itemUseQty > 0)) {
      return Toast.info($t({ defaultMessage: '只能添加一个分级明细商品' }), 1);
    }
    setLines(lines.map((line) => (line === changed ? ordered(line, itemUseQty) : line)));
  };
  const finish = () => {
    const rate = main.itemWholesaleRate || 1;
    const multiple = main.itemWholesaleMultiple ?? 0;
    const total = sum(lines.map(({ itemUseQty }) => itemUseQty));
    if (!isMultipleOf({ itemUseQty: total, itemUseRate: rate }, multiple)) {
      const step = round(quotient(multiple, rate), 3);
      return Modal.error($t({ defaultMessage: '订购数量不符合要求，小计数量必须为{step}的倍数' }, { step }));
    }
    if (!isOpen) return;
    onConfirm(lines);
    close();
  };

  return (
    <Popup
      title={main.itemName}
      visible={isOpen}
      onClose={() => void leave()}
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={
        <WholesaleFooter
          hidable
          lines={lines.filter(({ itemUseQty }) => itemUseQty > 0)}
          priceRight={BOOKING_PRICE}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => void leave() },
            { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: finish },
          ]}
        />
      }
    >
      {lines.map((line, index) => (
        <View key={line.orderDetailNum} style={styles.member}>
          <View style={styles.words}>
            <Text size="h3" color="dark" fontWeight="bold">
              {line.itemName}
            </Text>
            <Price price={line.itemUsePrice} unit={line.itemUseUnit} authority={BOOKING_PRICE} />
            {isByGrade && index > 0 && <InMainUnit line={line} main={main} />}
          </View>
          <QuantityEntry booking={booking} line={line} onChange={(itemUseQty) => change(line, itemUseQty)} />
        </View>
      ))}
    </Popup>
  );
}

/** Shows the size of a grade in the unit of its goods, and the price for that unit. */
function InMainUnit({ line, main }: { line: WholesaleLine; main: WholesaleGoods }) {
  const mayPrice = useMay(BOOKING_PRICE);
  const { itemWholesaleRate, itemWholesaleUnit: unit = main.itemUnit } = main;
  const rate = round(quotient(line.itemUseRate, itemWholesaleRate || 1), 2, 'halfUp');
  const price = mayPrice ? moneyText(product(line.itemPrice, itemWholesaleRate || 1)) : '***';
  return (
    <Text size="md" color="grey">
      {$t({ defaultMessage: '（{rate}{unit}）(¥{price}/{unit})' }, { rate, unit, price })}
    </Text>
  );
}

const styles = StyleSheet.create({
  member: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
  },
  words: { flex: 1, gap: whitespace_xs },
});
