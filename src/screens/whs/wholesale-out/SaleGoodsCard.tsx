import { Pressable, StyleSheet, View } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { isLotItem } from '#/services/goods/isLotItem';
import { product, round } from '#/services/numbers/round';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { SALE_PRICE, type Sale, saveSaleLine } from '#/trade/wholesaleOut/sale';
import { newSaleLine, openSaleGoods } from '#/trade/wholesaleOut/saleGoods';
import { promotionProblemOf, withSoldQty } from '#/trade/wholesaleOut/saleLines';

interface Props {
  sale: Sale;
  goods: WholesaleGoods;
}

/** A goods that can be sold, with a quantity for each lot that is sold of it. */
export function SaleGoodsCard({ sale, goods }: Props) {
  const details = useDocumentState(sale, ({ order }) => order.details);
  const lines = details.filter((line) => isSameGoods(line, goods));
  const { branchNum } = sale.get().order;
  // The first lot is chosen in the editor.
  const shown =
    lines.length || isLotItem({ itemCostMode: goods.itemCostMode, branchNum }) ? lines : [newSaleLine(goods)];
  const { itemUseUnit, itemUseRate } = shown[0] ?? newSaleLine(goods);
  const change = (line: WholesaleLine, quantity: number) => {
    const counted = withSoldQty(line, quantity);
    const others = lines.filter(({ orderDetailNum }) => orderDetailNum !== line.orderDetailNum);
    const problem = promotionProblemOf([counted, ...others]);
    if (problem) Modal.error(problem);
    else saveSaleLine(sale, counted);
  };
  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => void openSaleGoods(sale, goods)}>
      <GoodsView itemName={goods.itemName} itemSpec={goods.itemSpec ?? ''} posImageDTOS={goods.posImageDTOS}>
        <View style={styles.row}>
          <Price
            price={round(product(goods.itemWholesalePrice ?? 0, itemUseRate || 1), 4, 'halfUp')}
            unit={itemUseUnit}
            authority={SALE_PRICE}
          />
        </View>
        {shown.map((line) => (
          <View key={lines.length ? line.orderDetailNum : 'new'} style={styles.row}>
            <Text size="sm" color="grey">
              {line.itemLotNumber}
            </Text>
            <SetAmount value={line.itemUseQty} onChange={(quantity) => change(line, quantity)} />
          </View>
        ))}
      </GoodsView>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
  },
});
