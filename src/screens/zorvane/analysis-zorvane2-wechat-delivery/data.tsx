import { StyleSheet, View } from 'react-native';
import { CardList } from '#/components/chart/CardList';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  byReceiptDay,
  deliveredMoney,
  deliveryColumns,
  isConfirmed,
  loadDeliveryAnalysis,
  type WechatDeliveryRecord,
} from '#/trade/mall/analysis/deliveryAnalysis';
import { StoreDashboard } from '#/trade/mall/analysis/StoreDashboard';
import { MoreLink } from '#/trade/report/MoreLink';

/** Shows the received orders of one day. */
function ReceiptDay({ day, records }: { day: string; records: readonly WechatDeliveryRecord[] }) {
  return (
    <ListItem title={day.slice('YYYY-'.length)}>
      <View style={styles.figures}>
        <Text size="h1" color="dark">
          {deliveredMoney(records).toFixed(2)}
        </Text>
        <Text size="sm" color="grey">
          {records.every(isConfirmed)
            ? $t({ defaultMessage: '确认收货金额' })
            : $t({ defaultMessage: '待确认收货金额' })}
        </Text>
        <Text size="h4" color="dark">
          {$t({ defaultMessage: '订单总数' })} {records.length}
        </Text>
      </View>
    </ListItem>
  );
}

/** Shows the orders whose receipt buyers have confirmed, which WeChat requires before it pays. */
function DeliveryAnalysis({ navigation }: ScreenProps) {
  const openAll = (details: readonly WechatDeliveryRecord[] = []) =>
    details.length
      ? navigation.navigate('zorvane/analysis-zorvane2-wechat-delivery/detail', { details })
      : Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '暂无数据' }));
  return (
    <StoreDashboard columns={deliveryColumns()} load={loadDeliveryAnalysis}>
      {(records) => (
        <CardList
          title={$t({ defaultMessage: '日期明细' })}
          headerRight={<MoreLink onPress={() => openAll(records)} />}
          data={records && byReceiptDay(records)}
          renderItem={([day, ofDay]) => <ReceiptDay key={day} day={day} records={ofDay} />}
        />
      )}
    </StoreDashboard>
  );
}

const styles = StyleSheet.create({ figures: { alignItems: 'flex-end', gap: whitespace_xs } });

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-wechat-delivery/data',
  component: DeliveryAnalysis,
  options: { title: $t({ defaultMessage: '微信发货分析' }) },
});
