import dayjs from 'dayjs';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { LotNumber } from '#/components/goods/LotNumber';
import { Check } from '#/components/input/Check';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { warning_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { getBarcode } from '#/services/goods/barcode';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { isOvercounted, isReviewed, type ReviewedLine, reviewedCount } from '#/trade/transfer/review/counting';

interface Props<Line> {
  line: Line;
  /** Decimals of the quantity to count; 3 unless given. */
  decimals?: number;
  /** Both are absent where the review is read-only. */
  onPress?: (line: Line) => void;
  onCheck?: (line: Line, checked: boolean) => void;
}

function LineCard<Line extends ReviewedLine>({ line, decimals = 3, onPress, onCheck }: Props<Line>) {
  const { itemName, itemSpec, itemLotNumber, itemProducingDate, itemUseUnit } = line;
  const dates = itemProducingDate?.split(',').filter(Boolean) ?? [];
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <Touchable role={onPress && 'button'} disabled={!onPress} onPress={() => onPress?.(line)} style={styles.line}>
          <Text size="h3" color={isOvercounted(line) ? 'error' : 'dark'} fontWeight="bold">
            {itemName}
          </Text>
          <View style={styles.facts}>
            <View style={styles.goods}>
              {!!itemSpec && (
                <Text size="h4" color="grey">
                  {itemSpec}
                </Text>
              )}
              <Text size="h4" color="grey">
                {line.itemBarcode || getBarcode(line.itemBarcodes)}
              </Text>
              {!!(itemLotNumber || dates.length) && (
                <View style={styles.pills}>
                  {!!itemLotNumber && <LotNumber number={itemLotNumber} />}
                  {dates.map((date) => (
                    <LotNumber
                      key={date}
                      number={dayjs(date).format('YYYY-MM-DD')}
                      textColor="#fff"
                      style={styles.date}
                    />
                  ))}
                </View>
              )}
            </View>
            <Text size="h3" color="primary" fontWeight="bold">
              {$t({ defaultMessage: '复核件数({unit}): ' }, { unit: itemUseUnit })}
              <Text size="h3" color="error" fontWeight="bold">
                {reviewedCount(line)}
              </Text>
              /{round(line.itemUseQty, decimals, 'halfUp')}
            </Text>
          </View>
        </Touchable>
        {onCheck && (
          <Check checked={isReviewed(line)} aria-label={itemName} onChange={(checked) => onCheck(line, checked)} />
        )}
      </View>
    </Card>
  );
}

export const ReviewLineCard = memo(LineCard) as typeof LineCard;

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  line: { flex: 1, gap: whitespace_xs },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  goods: { minWidth: '45%', gap: whitespace_xs },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace_xs },
  date: { borderColor: warning_color, backgroundColor: warning_color },
});
