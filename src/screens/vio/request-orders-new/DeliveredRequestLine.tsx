import { StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm } from '#/components/theme/themeTokens';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';

interface Props {
  line: RequestOrderLine;
  onPress: () => void;
  /** Absent if the line can't be removed. */
  onRemove?: () => void;
}

/** Shows a product with its ordered, sent and received quantities. */
export function DeliveredRequestLine({ line, onPress, onRemove }: Props) {
  const figures: [string, number | undefined][] = [
    [$t({ defaultMessage: '订货量' }), line.count],
    [$t({ defaultMessage: '发货量' }), line.itemOutUseQty],
    [$t({ defaultMessage: '收货量' }), line.itemOutReceivedUseQty],
  ];
  return (
    <View style={styles.card}>
      <SwipeRow onRemove={onRemove}>
        <Card>
          <CardPress onPress={onPress} style={styles.line}>
            <GoodsAvatar compress images={line.posImageDTOS} />
            <View style={styles.facts}>
              <Text role="button" size="h3" color="dark" fontWeight="bold" numberOfLines={2} onPress={onPress}>
                {line.itemName}
              </Text>
              <View style={styles.figures}>
                {figures.map(([title, figure]) => (
                  <View key={title} style={styles.figure}>
                    <Text color="dark">{round(figure ?? 0, 3)}</Text>
                    <Text size="sm" color="grey">
                      {title}
                    </Text>
                  </View>
                ))}
              </View>
            </View>
          </CardPress>
        </Card>
      </SwipeRow>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace_sm },
  line: { flexDirection: 'row', gap: whitespace },
  facts: { flex: 1, justifyContent: 'space-between' },
  figures: { flexDirection: 'row' },
  figure: { flex: 1, alignItems: 'center' },
});
