import { memo, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { PressArea } from '#/components/button/PressArea';
import { GoodsView } from '#/components/goods/GoodsView';
import { LotNumber } from '#/components/goods/LotNumber';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { EnteredQuantity } from '#/documents/EnteredQuantity';
import { PricedAmount } from '#/documents/PricedAmount';
import { nextDetailNum } from '#/services/documents/lineNumber';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { GiftTag } from '#/trade/wholesale/GiftTag';
import { wholesaleGoodsFacts } from '#/trade/wholesale/goodsFacts';
import { SALE_PRICE, type Sale, saveSaleLine } from '#/trade/wholesale/sale/sale';
import type { SaleState } from '#/trade/wholesale/sale/saleDraft';
import { newSaleLine, openLot, openPressedSaleGoods, saleNeedsLot } from '#/trade/wholesale/sale/saleGoods';
import { changeSold, promotionProblemOf } from '#/trade/wholesale/sale/saleLines';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { getSalePolicyStatus } from '#/trade/wholesale/wholesalePrices';

/** Returns a selector for the lines of the goods. Its result stays the same list until a line changes. */
function linesOf(goods: WholesaleGoods) {
  let last: readonly WholesaleLine[] = [];
  return ({ order }: SaleState) => {
    const found = order.details.filter((line) => isSameGoods(line, goods));
    if (found.length !== last.length || found.some((line, i) => line !== last[i])) last = found;
    return last;
  };
}

interface Props {
  sale: Sale;
  goods: WholesaleGoods;
}

/** A product with a quantity for each sold lot. */
export const SaleGoodsCard = memo(function SaleGoodsCard({ sale, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const layout = useSession(({ preferences }) => preferences.goodsLayout.wholesaleOut);
  const [select] = useState(() => linesOf(goods));
  const known = useDocumentState(sale, select);
  // Keeps the number of the new line, so that two quick presses don't create two lines.
  const [orderDetailNum] = useState(nextDetailNum);
  const fresh = useMemo(() => getSalePolicyStatus({ ...newSaleLine(goods), orderDetailNum }), [goods, orderDetailNum]);
  const isByLot = saleNeedsLot(sale, goods);
  const lines = known.length > 0 || isByLot ? known : [fresh];
  const first = lines[0] ?? fresh;

  const boundsOf = ({ itemUseQty }: WholesaleLine) => quantityBounds('wholesale', setting, itemUseQty);
  const change = (line: WholesaleLine, quantity: number) => {
    const { line: counted } = changeSold(line, { useQty: quantity });
    const others = known.filter(({ orderDetailNum }) => orderDetailNum !== line.orderDetailNum);
    const problem = quantity > line.itemUseQty ? promotionProblemOf([counted, ...others]) : undefined;
    if (problem) Modal.error(problem);
    else saveSaleLine(sale, counted);
  };
  return (
    <CardPress onPress={() => openPressedSaleGoods(sale, goods)}>
      <GoodsView
        itemName={goods.itemName}
        numberOfLines={2}
        posImageDTOS={goods.posImageDTOS}
        newFlag={goods.newItem}
        extra={wholesaleGoodsFacts({ goods, line: first, setting, user, inStorehouse: true }, layout)}
      >
        <PricedAmount price={<Price price={first.itemUsePrice} unit={first.itemUseUnit} authority={SALE_PRICE} />}>
          {isByLot ? (
            <PressArea onPress={() => void openLot(sale, goods)}>
              <Text size="h4" color="primary">
                {$t({ defaultMessage: '选择批次' })}
              </Text>
            </PressArea>
          ) : (
            <SetAmount value={first.itemUseQty} {...boundsOf(first)} onChange={(quantity) => change(first, quantity)} />
          )}
        </PricedAmount>
        {isByLot &&
          lines.map((line, index) => (
            <View key={line.orderDetailNum} style={[styles.row, index === 0 && styles.first]}>
              <LotNumber number={line.itemLotNumber || '--'} />
              {line.itemUseUnit !== first.itemUseUnit && (
                <EnteredQuantity quantity={line.itemUseQty} unit={line.itemUseUnit} />
              )}
              <SetAmount value={line.itemUseQty} {...boundsOf(line)} onChange={(quantity) => change(line, quantity)} />
            </View>
          ))}
        <GiftTag line={first} />
      </GoodsView>
    </CardPress>
  );
});

const styles = StyleSheet.create({
  row: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
    // As high as the press areas of plus and minus, which would cover those of the row above.
    minHeight: scaleSize(88),
  },
  // Leaves room for a finger that hits 选择批次 too low.
  first: { marginTop: whitespace },
});
