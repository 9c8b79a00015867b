import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Opens } from '#/components/button/Opens';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { lineNotes } from '#/components/goods/lineNotes';
import { EditNotes } from '#/components/input/EditNotes';
import { goodsGroup } from '#/components/input/goodsGroup';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { CardFooterNotes } from '#/components/page/CardFooterNotes';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { PricedAmount } from '#/documents/PricedAmount';
import { quantityIn } from '#/services/documents/quantityText';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { RequestAmount, useRequestCount } from '#/trade/requisition/RequestAmount';
import { presentOf, purchaseQuantity, type RequestOrderLine, requestMoney } from '#/trade/requisition/requestLine';
import { centreStock, isMore, mayLeaveOut } from '#/trade/requisition/requestQuantity';
import {
  putLines,
  quantityRules,
  type Requisition,
  removeRequestLine,
  requestPrice,
} from '#/trade/requisition/requisition';

interface Props {
  requisition: Requisition;
  line: RequestOrderLine;
  /** Lets the user change the quantity on the card. */
  editable?: boolean;
  removable?: boolean;
  onPress?: (line: RequestOrderLine) => void;
}

/** Returns the quantity of a line in the purchase unit of the centre. */
function purchaseText(line: RequestOrderLine) {
  const { count, itemUseUnit, itemUseRate, itemPurchaseRate, itemPurchaseUnit } = line;
  if (!itemPurchaseRate) return undefined;
  return $t(
    { defaultMessage: '采购数量：{sum} = {result}' },
    {
      sum: `${quantityIn(count, itemUseUnit)} * ${itemUseRate} / ${itemPurchaseRate}`,
      result: quantityIn(purchaseQuantity([line]), itemPurchaseUnit),
    },
  );
}

/** One product of a requisition. */
export const RequestLineCard = memo(function RequestLineCard(props: Props) {
  const { requisition, line, editable = true, removable = editable, onPress } = props;
  const open = onPress && (() => onPress(line));
  const present = presentOf(line);
  const change = useRequestCount({ requisition, line });
  const authority = requestPrice(requisition.get());
  const isShort = editable && isMore(line, line.count, centreStock(line));
  const purchased = hasFeature('purchaseQuantity') && purchaseText(line);
  /** A line without a quantity is removed directly, as there is no quantity to reduce. */
  const remove = () => {
    if (line.count) void change(0, 'subtract');
    else if (mayLeaveOut(line, quantityRules(requisition.get(), line))) removeRequestLine(requisition, line);
    else Modal.error($t({ defaultMessage: '该商品为必选商品' }));
  };
  const notes = lineNotes(line.notes);
  if (present) notes.unshift(<CardFooterNotes key="presents" label={$t({ defaultMessage: '赠品' })} value={present} />);
  const facts = [
    $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' }),
    $t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' }),
    purchased,
  ];
  return (
    <View {...goodsGroup(line.itemName)} style={styles.card}>
      <SwipeRow onRemove={removable ? remove : undefined}>
        <Card footer={notes.length > 0 && notes}>
          <Opens onPress={open} style={styles.body}>
            {hasFeature('requestImage') && <GoodsAvatar compress images={line.posImageDTOS} />}
            <View style={styles.column}>
              <View style={styles.row}>
                <Opens role="button" onPress={open} style={styles.name}>
                  <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
                    {isShort && (
                      <Text size="h4" color="error">
                        {$t({ defaultMessage: '(库存不足)' })}
                      </Text>
                    )}
                    {line.policyNo && <Text color="error">{$t({ defaultMessage: '(促)' })}</Text>}
                    {line.itemName}
                  </Text>
                </Opens>
                <Money size="sm" price={requestMoney(line)} authority={authority} />
              </View>
              {facts.map(
                (fact) =>
                  fact && (
                    <Text key={fact} size="md" color="grey" numberOfLines={1}>
                      {fact}
                    </Text>
                  ),
              )}
              <PricedAmount
                price={
                  <View style={styles.prices}>
                    <Price price={line.itemUsePrice} unit={line.itemUseUnit} authority={authority} />
                    {editable && (
                      <EditNotes
                        value={line.notes}
                        onChange={(text) => putLines(requisition, { ...line, notes: text })}
                      />
                    )}
                    {line.boundGood && <Tag type="warning">{$t({ defaultMessage: '必选' })}</Tag>}
                  </View>
                }
              >
                {editable ? (
                  <RequestAmount requisition={requisition} line={line} />
                ) : (
                  <Text size="h3" color="dark" fontWeight="bold">
                    {quantityIn(line.count, line.itemUseUnit)}
                  </Text>
                )}
              </PricedAmount>
            </View>
          </Opens>
        </Card>
      </SwipeRow>
    </View>
  );
});

const styles = StyleSheet.create({
  card: { marginBottom: whitespace_sm },
  body: { flexDirection: 'row', gap: whitespace },
  column: { flex: 1, gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  prices: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: whitespace_sm },
});
