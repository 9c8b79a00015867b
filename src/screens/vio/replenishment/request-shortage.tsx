import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { Check } from '#/components/input/Check';
import { CheckAll } from '#/components/input/CheckAll';
import { VirtualList } from '#/components/list/VirtualList';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { isLine } from '#/trade/requisition/cart';
import { RequestAmount } from '#/trade/requisition/RequestAmount';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import type { ShortageItem } from '#/trade/requisition/requestOrderService';
import { centreStock } from '#/trade/requisition/requestQuantity';
import { putLines, useRequisition } from '#/trade/requisition/requisition';
import { readShortage, type ShortLine } from '#/trade/requisition/shortage';

export interface Params {
  items: readonly ShortageItem[];
}

function RequestShortage({ navigation, route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  const { items } = route.params;
  const found = useLoad(() => readShortage(items, requisition.get()), [items, requisition]);
  return <Loaded from={found}>{(lines) => <ShortGoods lines={lines} onCancel={() => navigation.goBack()} />}</Loaded>;
}

/** Shows goods that the shop has ordered lately and not received, which can be ordered again. */
function ShortGoods({ lines, onCancel }: { lines: ShortLine[]; onCancel: () => void }) {
  const requisition = useRequisition();
  const [rows, setRows] = useState(lines);
  const hasAll = rows.length > 0 && rows.every(({ checked }) => checked);
  /** Adds the other parts of a kit, as they are ordered together. */
  const change = (changed: readonly RequestOrderLine[]) =>
    setRows((before) => [
      ...before.map((row) => {
        const { count, parentItemNum } = changed.find(({ itemNum }) => itemNum === row.itemNum) ?? row;
        return { ...row, count, parentItemNum };
      }),
      ...changed
        .filter((line) => line.count > 0 && !before.some(({ itemNum }) => itemNum === line.itemNum))
        .map((line) => ({ ...line, checked: true, itemShortageNum: 0 })),
    ]);
  const add = () => {
    const { details } = requisition.get();
    putLines(
      requisition,
      rows.filter((row) => row.checked && row.count > 0 && !details.some(isLine(row))),
    );
    navigate('vio/replenishment/goods', { doc: requisition.key });
  };
  return (
    <Page>
      <VirtualList
        data={rows}
        initialNumToRender={15}
        keyExtractor={({ itemNum }) => String(itemNum)}
        ListHeaderComponent={
          <Text size="h3" color="dark" style={styles.question}>
            {$t({ defaultMessage: '以下要货缺货商品，确认添加到购物车吗？' })}
          </Text>
        }
        renderItem={({ item }) => (
          <Card style={styles.card}>
            <View style={styles.row}>
              <View style={styles.facts}>
                <Text size="h3" color="dark" numberOfLines={2}>
                  {item.itemName}
                </Text>
                {[
                  $t({ defaultMessage: '规格:{spec}' }, { spec: item.itemSpec ?? '' }),
                  $t({ defaultMessage: '条码:{barcode}' }, { barcode: item.itemBarcode ?? '' }),
                  $t(
                    { defaultMessage: '要货缺货量:{quantity}' },
                    { quantity: quantityIn(item.itemShortageNum, item.itemUseUnit) },
                  ),
                  $t(
                    { defaultMessage: '中心可用库存:{quantity}' },
                    { quantity: quantityIn(centreStock(item), item.itemUseUnit, 1) },
                  ),
                ].map((fact) => (
                  <Text key={fact} size="h4" color="grey">
                    {fact}
                  </Text>
                ))}
                <RequestAmount requisition={requisition} line={item} onChange={change} />
              </View>
              <Check
                aria-label={item.itemName}
                checked={item.checked}
                onChange={(checked) => setRows(rows.map((row) => (row === item ? { ...row, checked } : row)))}
              />
            </View>
          </Card>
        )}
      />
      <ActionFooter
        left={<CheckAll checked={hasAll} onPress={() => setRows(rows.map((row) => ({ ...row, checked: !hasAll })))} />}
        actions={[
          { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: onCancel },
          { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: add },
        ]}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  question: { padding: whitespace_lg },
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  facts: { flex: 1, gap: whitespace_xs, alignItems: 'flex-start' },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/request-shortage',
  component: RequestShortage,
  options: { title: $t({ defaultMessage: '门店补货' }) },
});
