import { Pressable, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { ItemExpirationGroup, ItemExpirationRecord } from '#/trade/stock/shelfLife/itemExpirationService';
import { LABEL_COLORS, lastDay, remainingDays, shelfLifeDay } from '#/trade/stock/shelfLife/shelfLife';

interface Props {
  goods: ItemExpirationGroup;
  /** The fact shown before the name of the goods. */
  lead?: string;
  /** Whether the records were handled. */
  isDone: boolean;
  /** Whether the button was just pressed. The goods stay in their place until the list is read again. */
  isMoved: boolean;
  mayEdit: boolean;
  countsToPushSale: boolean;
  onStock: (record: ItemExpirationRecord, itemHasInventory: boolean) => void;
  /** Absent if remarks can't be written. */
  onMemo?: (record: ItemExpirationRecord) => void;
  onAdd: () => void;
  onHandle: () => void;
}

/** Returns the text of the button, before or after the press. */
function actionText(isDone: boolean, isMoved: boolean): string {
  if (isDone) return isMoved ? $t({ defaultMessage: '已移到待处理' }) : $t({ defaultMessage: '移到待处理' });
  return isMoved ? $t({ defaultMessage: '已处理' }) : $t({ defaultMessage: '处理' });
}

/** Shows a product with its production dates and their actions. */
export function ShelfLifeCard({ goods, lead, isDone, isMoved, mayEdit, countsToPushSale, ...on }: Props) {
  const { itemName, itemLocation, details } = goods;
  return (
    <Card>
      <View style={styles.head}>
        <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
          {[lead, itemName, itemLocation].filter(Boolean).join(' ')}
        </Text>
        <Text size="h4" color="primary">
          {details.length}
        </Text>
      </View>
      {details.map((record) => (
        <View key={record.itemExpirationId} style={styles.record}>
          {!isDone && (
            <SwitchBtn
              aria-label={`${itemName} ${shelfLifeDay(record.itemProducingDate)}`}
              value={record.itemHasInventory}
              disabled={!mayEdit || isMoved}
              style={styles.switch}
              onValueChange={(left) => on.onStock(record, left)}
            />
          )}
          <ProductionDate record={record} onPress={isDone ? undefined : on.onMemo} />
          {!isDone && <RemainingDays record={record} countsToPushSale={countsToPushSale} />}
          <Text size="h4" color="grey" style={styles.stock}>
            {record.itemHasInventory ? $t({ defaultMessage: '有库存' }) : $t({ defaultMessage: '无库存' })}
          </Text>
        </View>
      ))}
      {mayEdit && (
        <View style={styles.foot}>
          {!isDone && !isMoved && (
            <Button size="sm" type="ghost" onPress={on.onAdd}>
              {$t({ defaultMessage: '新增' })}
            </Button>
          )}
          <Button size="sm" type="primary" disabled={isMoved} onPress={on.onHandle}>
            {actionText(isDone, isMoved)}
          </Button>
        </View>
      )}
    </Card>
  );
}

function ProductionDate({ record, onPress }: { record: ItemExpirationRecord; onPress?: Props['onMemo'] }) {
  const look = record.state ? LABEL_COLORS[record.state] : undefined;
  const tag = (text: string) =>
    look ? (
      <View style={[styles.tag, { backgroundColor: look.background }]}>
        <Text size="h4" color={look.text}>
          {text}
        </Text>
      </View>
    ) : (
      <Text size="h4" color="grey">
        {text}
      </Text>
    );
  return (
    <Pressable role={onPress && 'button'} disabled={!onPress} onPress={() => onPress?.(record)} style={styles.date}>
      {tag(shelfLifeDay(record.itemProducingDate))}
      {record.state ? tag(inWords(record.state)) : null}
    </Pressable>
  );
}

function RemainingDays({ record, countsToPushSale }: { record: ItemExpirationRecord; countsToPushSale: boolean }) {
  const until = lastDay(record, countsToPushSale);
  const look = { size: 'h4', color: countsToPushSale || record.state === '过期' ? 'error' : 'grey' } as const;
  const name = countsToPushSale ? $t({ defaultMessage: '促销' }) : $t({ defaultMessage: '到期' });
  return (
    <View>
      <Text {...look}>{$t({ defaultMessage: '余{days}天' }, { days: remainingDays(until) })}</Text>
      {!!until && (
        <Text {...look} size="sm">
          {`${name} ${shelfLifeDay(until).slice(5)}`}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  record: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: whitespace,
    minHeight: scaleSize(72),
  },
  switch: { alignSelf: 'center' },
  date: { flexDirection: 'row', gap: whitespace_xs },
  tag: { paddingHorizontal: whitespace_xs, borderRadius: scaleSize(4) },
  stock: { marginLeft: 'auto' },
  foot: { flexDirection: 'row', justifyContent: 'flex-end', gap: whitespace, marginTop: whitespace },
});
