import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Check } from '#/components/input/Check';
import { CheckAll } from '#/components/input/CheckAll';
import { VirtualList } from '#/components/list/VirtualList';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type DuplicateGoodsGroup, type DuplicateGoodsLine, withChoice } from '#/trade/requisition/repeatedGoods';

export interface Params {
  orders: DuplicateGoodsGroup[];
  onChange: (orders: DuplicateGoodsGroup[]) => void;
}

/** Shows goods that a shop has in several orders, to choose the lines that stay. */
function CheckOrders({ navigation, route }: ScreenProps<Params>) {
  const { orders: given, onChange } = route.params;
  const [orders, setOrders] = useState(given);
  const hasAll = orders.every(({ details }) => details.every(({ requestFlag }) => requestFlag));
  const choose = (group: DuplicateGoodsGroup, line: DuplicateGoodsLine, requestFlag: boolean) =>
    setOrders(
      orders.map((each) => (each === group ? { ...each, details: withChoice(each.details, line, requestFlag) } : each)),
    );
  const chooseAll = () =>
    setOrders(
      hasAll
        ? given
        : orders.map((group) => ({
            ...group,
            details: group.details.map((line) => ({ ...line, requestFlag: true })),
          })),
    );
  const confirm = () => {
    navigation.goBack();
    onChange(orders);
  };
  return (
    <Page>
      <VirtualList
        data={orders}
        initialNumToRender={15}
        keyExtractor={({ branchNum }) => String(branchNum)}
        ListHeaderComponent={
          <Text size="h4" color="grey" style={styles.note}>
            {$t({ defaultMessage: '以下列商品存在重复订货，系统已自动选择最大要货量，是否继续？' })}
          </Text>
        }
        renderItem={({ item }) => (
          <>
            <InfoCard
              facts={[
                [$t({ defaultMessage: '门店：' }), item.branchName],
                [$t({ defaultMessage: '要货周期：' }), item.requestBatchName ?? '--'],
                [$t({ defaultMessage: '单据类型：' }), $t({ defaultMessage: '要货单' })],
                [
                  $t({ defaultMessage: '发货门店：' }),
                  item.outBranchName ? `${item.outBranchCode}｜${item.outBranchName}` : '--',
                ],
              ]}
            />
            <GoodsTable group={item} onChoose={(line, stands) => choose(item, line, stands)} />
          </>
        )}
      />
      <ActionFooter
        left={<CheckAll checked={hasAll} onPress={chooseAll} />}
        actions={[
          { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => navigation.goBack() },
          { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: confirm },
        ]}
      />
    </Page>
  );
}

interface TableProps {
  group: DuplicateGoodsGroup;
  onChoose: (line: DuplicateGoodsLine, stands: boolean) => void;
}

const GoodsTable = ({ group, onChoose }: TableProps) => {
  const lines = [...group.details].sort((one, other) => one.itemNum - other.itemNum);
  return (
    <View role="table" style={styles.table}>
      <View role="row" style={styles.row}>
        <Text size="h4" color="grey" style={styles.name}>
          {$t({ defaultMessage: '商品' })}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '要货量' })}
        </Text>
        <View style={styles.box} />
      </View>
      {lines.map((line, index) => (
        <View
          key={`${line.requestOrderFid}/${line.itemNum}`}
          role="row"
          style={[styles.row, line.itemNum !== lines[index - 1]?.itemNum && styles.parted]}
        >
          <Text size="h3" color="dark" style={styles.name}>
            {line.itemName}
          </Text>
          <Text size="h3" color="dark">
            {quantityIn(line.itemUseQty, line.itemUseUnit)}
          </Text>
          <View style={styles.box}>
            <Check
              aria-label={`${line.itemName} ${quantityIn(line.itemUseQty, line.itemUseUnit)}`}
              checked={line.requestFlag}
              onChange={(stands) => onChoose(line, stands)}
            />
          </View>
        </View>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  note: { padding: whitespace_lg },
  table: { paddingHorizontal: whitespace_lg, marginBottom: whitespace, backgroundColor: '#fff' },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace, paddingVertical: whitespace_xs },
  parted: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: bottom_border_color },
  name: { flex: 1 },
  box: { width: scaleSize(70), alignItems: 'flex-end' },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders/check-orders',
  component: CheckOrders,
  options: { title: $t({ defaultMessage: '要货单' }) },
});
