import { StyleSheet, View } from 'react-native';
import { ListView } from '#/components/list/ListView';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { WHOLE_LIST } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type ReceiveTaskDetail, receiveTaskRead } from '#/trade/warehouse/directReceipt/receiveTaskService';

export interface Params {
  receiveTaskFid: string;
  /** Shows the tare of one piece. */
  showOneWeight?: boolean;
}

/** Shows the deliveries of a task. */
const ReceivedDeliveries = ({ route }: ScreenProps<Params>) => {
  const { receiveTaskFid, showOneWeight } = route.params;
  return (
    <Page>
      <ListView
        preFetch
        limit={WHOLE_LIST}
        fetch={() => receiveTaskRead({ receiveTaskFid })}
        contentContainerStyle={{ gap: whitespace }}
        renderItem={({ item }) => <Delivery delivery={item} showsTare={!!showOneWeight} />}
      />
    </Page>
  );
};

function Delivery({ delivery, showsTare }: { delivery: ReceiveTaskDetail; showsTare: boolean }) {
  const facts = [
    [$t({ defaultMessage: '实收重量：' }), delivery.receiveTaskDetailBaseQty],
    [$t({ defaultMessage: '换算率：' }), delivery.receiveTaskDetailUseRate],
    ...(showsTare ? [[$t({ defaultMessage: '单件皮重：' }), delivery.receiveTaskDetailPerTare]] : []),
  ];
  return (
    <Card styles={{ body: styles.row }}>
      <View style={styles.quantity}>
        <Text size="h1" color="error" fontWeight="bold">
          {quantityIn(delivery.receiveTaskDetailUseQty)}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '实收量' })}
        </Text>
      </View>
      <View style={styles.facts}>
        <Text size="h3" color="dark" numberOfLines={1}>
          {delivery.receiveTaskDetailSupplierName}
        </Text>
        <View style={styles.figures}>
          {facts.map(([label, value]) => (
            <Text key={label} size="h4" color="grey">
              {label}
              {value}
            </Text>
          ))}
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_lg },
  quantity: { alignItems: 'center' },
  facts: { flex: 1 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace, marginTop: whitespace_xs },
});

export const StackScreen = defineScreen<Params>({
  name: 'wms/direct-receipt/detail',
  component: ReceivedDeliveries,
  options: { title: $t({ defaultMessage: '收货明细' }) },
});
