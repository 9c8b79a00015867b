import { ListView } from '#/components/list/ListView';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentRow } from '#/documents/DocumentRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { deliveredMoney, type WechatDeliveryRecord } from '#/trade/mall/analysis/deliveryAnalysis';

export interface Params {
  details?: readonly WechatDeliveryRecord[];
}

/** Shows the orders behind a figure. */
const DeliveryRecords = ({ route }: ScreenProps<Params>) => (
  <Page>
    <ListView<WechatDeliveryRecord>
      preFetch
      renews={false}
      fetch={async ({ page, limit }) => route.params?.details?.slice((page - 1) * limit, page * limit) ?? []}
      keyExtractor={({ order_id }) => order_id}
      contentContainerStyle={{ gap: whitespace }}
      renderItem={({ item }) => (
        <DocumentRow
          number={item.order_id}
          facts={[
            [$t({ defaultMessage: '收货金额：' }), yuanText(deliveredMoney([item]))],
            [$t({ defaultMessage: '核销/送达时间：' }), item.shipped_at],
            [$t({ defaultMessage: '发货时间：' }), item.delivery_shipped_at],
            [$t({ defaultMessage: '收货时间：' }), item.settlement_date],
          ]}
        />
      )}
    />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/analysis-zorvane2-wechat-delivery/detail',
  component: DeliveryRecords,
  options: { title: $t({ defaultMessage: '微信发货明细' }) },
});
