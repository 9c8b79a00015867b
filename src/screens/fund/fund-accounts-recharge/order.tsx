import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { yuanOrZero } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { bankAppeal } from '#/trade/fund/account/abcRechargeService';
import { getPayState, openPaymentPage } from '#/trade/fund/account/accountRecharge';

export interface Params {
  order: FundReceiptOrder;
}

/** Shows a recharge. An open one can be paid or checked. */
function RechargeOrder({ route }: ScreenProps<Params>) {
  const { order } = route.params;
  const { label, realWaiting } = getPayState(order);
  const { run: goOn } = useRequest(async () => openPaymentPage((await bankAppeal(order.id))?.payment_url));
  return (
    <Page>
      <ScrollView>
        <InfoCard
          facts={[
            [$t({ defaultMessage: '单据状态' }), label || '--'],
            [$t({ defaultMessage: '门店名称' }), order.dst_unit_name || '--'],
            [$t({ defaultMessage: '充值单号' }), order.id || '--'],
            [$t({ defaultMessage: '充值账户' }), order.src_account_name || '--'],
            [$t({ defaultMessage: '收款账户' }), order.bank_account || '--'],
            [$t({ defaultMessage: '收款户名' }), order.bank_account_name || '--'],
            [$t({ defaultMessage: '充值金额' }), order.total_amount ? yuanOrZero(order.total_amount) : '--'],
            [$t({ defaultMessage: '备注' }), order.description || '--'],
            [$t({ defaultMessage: '提交人' }), order.create_by_name || '--'],
            [$t({ defaultMessage: '提交时间' }), order.create_at || '--'],
          ]}
        />
        <InfoCard facts={[[$t({ defaultMessage: '农行交易号' }), order.transaction_no || '--']]} />
      </ScrollView>
      {order.state === 'CREATED' && (
        <ActionFooter
          left={null}
          actions={[
            { text: $t({ defaultMessage: '申诉' }), type: 'warning', onPress: () => void goOn() },
            realWaiting && { text: $t({ defaultMessage: '继续支付' }), type: 'primary', onPress: () => void goOn() },
          ]}
        />
      )}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/fund-accounts-recharge/order',
  component: RechargeOrder,
  options: { title: $t({ defaultMessage: '充值单详情' }) },
});
