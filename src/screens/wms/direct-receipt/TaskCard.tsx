import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Label } from '#/components/text/Label';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { taskState } from '#/trade/warehouse/directReceipt/receiveTask';
import type { ReceiveTask } from '#/trade/warehouse/directReceipt/receiveTaskService';

interface Props {
  task: ReceiveTask;
  onPress: () => void;
}

/** Shows one product that suppliers have to deliver. */
export function TaskCard({ task, onPress }: Props) {
  const state = taskState(task.receiveTaskStateName);
  const facts = [
    [$t({ defaultMessage: '采购量：' }), task.receiveTaskItemPlanUseQty],
    [$t({ defaultMessage: '收货量：' }), task.receiveTaskItemRealUseQty],
    [$t({ defaultMessage: '供应商：' }), task.supplierName],
  ];
  return (
    <Card onPress={onPress}>
      <View style={styles.head}>
        <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
          [{task.receiveTaskItemCode || '-'}] {task.receiveTaskItemName || '-'}({task.receiveTaskItemUseUnit || '-'})
        </Text>
        {state.type ? (
          <Label type={state.type}>{state.text}</Label>
        ) : (
          <Text size="h4" color="grey">
            {state.text}
          </Text>
        )}
      </View>
      {!!task.receiveTaskItemBarcode && (
        <Text size="h4" color="grey">
          {task.receiveTaskItemBarcode}
        </Text>
      )}
      <View style={styles.facts}>
        {facts.map(([label, value]) => (
          <Text key={label} size="h4" color="grey">
            {label}
            {value}
          </Text>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace, marginTop: whitespace_xs },
});
