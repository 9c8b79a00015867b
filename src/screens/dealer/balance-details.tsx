import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { BalanceFlowEntry } from '#/trade/wholesale/portal/balanceFlow';

export interface Params {
  item?: BalanceFlowEntry;
}

/** Shows one change of a client's balance. */
function BalanceDetails({ route }: ScreenProps<Params>) {
  const { item } = route.params;
  return (
    <Page>
      {item && (
        <InfoCard
          facts={[
            [$t({ defaultMessage: '操作类型' }), item.operationType],
            [$t({ defaultMessage: '操作时间' }), item.operationTime],
            [$t({ defaultMessage: '操作金额' }), `${item.symbol ?? ''}${item.operationMoney}`],
            [$t({ defaultMessage: '单据号' }), item.orderFid],
            [$t({ defaultMessage: '单据金额' }), item.orderMoney],
            [$t({ defaultMessage: '单据备注' }), item.memo],
          ]}
        />
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/balance-details',
  component: BalanceDetails,
  options: { title: $t({ defaultMessage: '详情' }) },
});
