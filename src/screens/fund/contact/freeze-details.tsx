import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { ListView } from '#/components/list/ListView';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { Explained } from '#/components/text/Explained';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText, withYen } from '#/services/numbers/moneyText';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import {
  type FreezeReleaseRecord,
  type FrozenGoodsLine,
  type FrozenReceipt,
  findreleaserecords,
  queryFrozenReceiptDetailTable,
} from '#/trade/fund/contact/freezeService';
import { businessTypeName, useBusinessTypes } from '#/trade/payment/useBusinessTypes';

export interface Params {
  order: FrozenReceipt;
}

const PAGE = 50;

const GoodsLine = ({ line }: { line: FrozenGoodsLine }) => (
  <ListItem>
    <View style={styles.line}>
      <Text size="h3" color="dark" style={styles.name}>
        {line.item_name}
      </Text>
      <Text size="h3" color="dark">{`${line.quantity} ${line.item_unit ?? ''}`}</Text>
    </View>
    <View style={styles.line}>
      <Text size="h3" color="primary">
        {perUnit(`￥${unitPriceText(line.item_price)}`, line.item_unit)}
      </Text>
      <Text size="h3" color="error">
        {withYen(moneyText(line.amount), '￥')}
      </Text>
    </View>
  </ListItem>
);

/** Shows the goods whose money is frozen. */
const Goods = ({ id }: { id: string }) => (
  <ListView
    preFetch
    limit={PAGE}
    fetch={({ page, limit: size }) => queryFrozenReceiptDetailTable({ orderId: id, page, size })}
    renderItem={({ item }) => <GoodsLine line={item} />}
  />
);

function Release({ record }: { record: FreezeReleaseRecord }) {
  const { release_at, release_amount, release_reason, release_reason_text: help } = record;
  return (
    <InfoCard
      facts={[
        [$t({ defaultMessage: '实际解冻时间' }), release_at],
        [$t({ defaultMessage: '解冻金额' }), release_amount],
        [
          $t({ defaultMessage: '解冻原因' }),
          help ? (
            <Explained key="" title={release_reason} help={help} />
          ) : (
            <Text key="" size="md" color="grey">
              {release_reason}
            </Text>
          ),
        ],
      ]}
    />
  );
}

/** Shows the releases of the freeze. The fund server returns all of them at once. */
const Releases = ({ id }: { id: string }) => (
  <ListView
    preFetch
    limit={PAGE}
    fetch={async ({ page }) => (await findreleaserecords(id)).slice((page - 1) * PAGE, page * PAGE)}
    keyExtractor={(record) => String(record.id)}
    renderItem={({ item }) => <Release record={item} />}
  />
);

/** Shows a freeze with its goods and releases. */
function FreezeDetails({ route }: ScreenProps<Params>) {
  const { order } = route.params;
  const businessTypes = useBusinessTypes(tellFailure);
  const [tab, setTab] = useState(0);
  return (
    <Page>
      <InfoCard
        title={order.id}
        facts={[
          [$t({ defaultMessage: '组织名称' }), order.dst_group?.name],
          [$t({ defaultMessage: '往来单位' }), order.dst_unit?.name],
          [$t({ defaultMessage: '单据类型' }), businessTypeName(businessTypes, order.business_type ?? '')],
          [$t({ defaultMessage: '审核时间' }), order.audit_at],
          [$t({ defaultMessage: '业务日期' }), order.date],
          [$t({ defaultMessage: '冻结金额' }), order.amount],
          [$t({ defaultMessage: '有效日期' }), order.deadline],
          [$t({ defaultMessage: '实际解冻时间' }), order.release_at],
        ]}
      />
      <TabBar
        tabs={[
          { title: $t({ defaultMessage: '单据明细' }) },
          { title: $t({ defaultMessage: '商品明细' }) },
          { title: $t({ defaultMessage: '解冻记录' }) },
        ]}
        activeTab={tab}
        onChange={(_, index) => setTab(index)}
      />
      {tab === 0 && <ListItem title={inWords(order.quick_order_type)} extra={order.ref_bill_no} />}
      {tab === 1 && <Goods id={order.id} />}
      {tab === 2 && <Releases id={order.id} />}
    </Page>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/freeze-details',
  component: FreezeDetails,
  options: { title: $t({ defaultMessage: '冻结单详情' }) },
});
