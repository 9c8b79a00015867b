import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import { isComplete } from '#/trade/warehouse/directReceipt/receiveTask';
import type { ReceiveTask, ReceiveTaskDetail } from '#/trade/warehouse/directReceipt/receiveTaskService';

export interface Params {
  gooditem: ReceiveTask;
}

/** Shows the suppliers of one product. */
const TaskSuppliers = ({ route }: ScreenProps<Params>) => {
  const { gooditem: task } = route.params;
  return (
    <Page>
      <ScrollView>
        <Card header={task.receiveTaskItemName}>
          {(task.wmsReceiveTaskDetailList ?? []).map((line) => (
            <SupplierRow
              key={`${line.receiveTaskDetailSupplierNum}/${line.receiveTaskDetailNum}`}
              line={line}
              onPress={() =>
                navigate('wms/direct-receipt/edit', { order: { ...task, wmsReceiveTaskDetailList: [line] } })
              }
            />
          ))}
        </Card>
      </ScrollView>
    </Page>
  );
};

function SupplierRow({ line, onPress }: { line: ReceiveTaskDetail; onPress: () => void }) {
  const isDone = isComplete(line);
  return (
    <Touchable onPress={onPress} style={styles.row}>
      <View style={styles.state}>
        <Text size="h1" color={isDone ? 'primary' : 'error'} fontWeight="bold">
          {yesOrNo(isDone)}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '是否完成' })}
        </Text>
      </View>
      <View style={styles.facts}>
        <Text size="h3" color="dark">
          {line.receiveTaskDetailSupplierName}
        </Text>
        <View style={styles.quantities}>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '采购量：' })}
            {line.purchaseUseQty || 0}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '收货量：' })}
            {line.receiveTaskDetailUseQty || 0}
          </Text>
        </View>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_lg, paddingVertical: whitespace },
  state: { alignItems: 'center' },
  facts: { flex: 1 },
  quantities: { flexDirection: 'row', gap: whitespace_lg, marginTop: whitespace_xs },
});

export const StackScreen = defineScreen<Params>({
  name: 'wms/direct-receipt/supplier-detail',
  component: TaskSuppliers,
  options: { title: $t({ defaultMessage: '选择供应商' }) },
});
