import { ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { HeaderBack } from '#/components/header/HeaderBack';
import { useRequest } from '#/components/hooks/useRequest';
import { QrCode } from '#/components/media/QrCode';
import { DashedBorder } from '#/components/page/DashedBorder';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { wayName } from '#/screens/fund/contact/RechargeWays';
import { type FundReceiptOrder, receiptorderLastpay } from '#/services/fund/fundPaymentService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { fundRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { RechargeRequest } from '#/trade/fund/contact/contactService';
import { outcomeOf } from '#/trade/payment/paying';
import { paymentChanges } from '#/trade/payment/paymentChanges';

export interface Params {
  /** The payment order of the recharge. */
  order: FundReceiptOrder;
  rechargeType: RechargeRequest['recharge_pay_type'];
  /** The reference for a bank transfer. */
  rechargeCode?: string;
  /** The code that another phone scans. */
  codeCardUrl?: string;
  /** Replaces the usual back button. */
  handleBack?: () => void;
}

/** Resolves once the recharge is paid, and throws the reason if it isn't. */
async function checkPaid(id: string | undefined): Promise<void> {
  if (!id) throw new Error($t({ defaultMessage: '未获取到订单号' }));
  const attempt = await receiptorderLastpay({ order_id: id });
  if (!attempt) throw new Error($t({ defaultMessage: '未获取到失败信息' }));
  if (outcomeOf(attempt) === 'waiting') throw new Error($t({ defaultMessage: '支付中' }));
}

const CODE = 0.618 * scaleSize(690);

/** Shows the code that pays a recharge, and checks the payment. */
function RechargeTransfer({ navigation, route }: ScreenProps<Params>) {
  const { order, rechargeType, rechargeCode, codeCardUrl } = route.params;
  const { run: ask } = useRequest(() => checkPaid(order.id), {
    onSuccess() {
      paymentChanges.next();
      // The first result opens the payment orders, which need a right of their own.
      const result = may(fundRight('付款单管理')) ? 'fund/receipts/result' : 'fund/contact/result';
      navigation.replace(result, { type: 'success', title: $t({ defaultMessage: '操作成功' }) });
    },
  });
  const isTransfer = rechargeType === 'RECHARGE_TRANSFER';
  return (
    <Page>
      <ScrollView contentContainerStyle={styles.content}>
        <Text size="h3" color="grey">
          {$t({ defaultMessage: '充值码' })}
        </Text>
        {!isTransfer && codeCardUrl ? (
          <QrCode text={codeCardUrl} size={CODE} aria-label={$t({ defaultMessage: '充值码' })} />
        ) : (
          <Text size={scaleFont(64)} color="dark" fontWeight="bold" selectable>
            {rechargeCode || '-'}
          </Text>
        )}
        <Text size="h3" color="grey">
          {isTransfer
            ? $t({ defaultMessage: '请用网上银行支付' })
            : $t({ defaultMessage: '请用支付宝，微信或云闪付扫码支付' })}
        </Text>
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '收款方:{name}' }, { name: order.src_group?.name ?? order.src_group_name ?? '-' })}
        </Text>
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '单据号:{id}' }, { id: order.id ?? '-' })}
        </Text>
        <View style={styles.border}>
          <DashedBorder />
        </View>
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '支付金额:' })}
        </Text>
        <Text size={scaleFont(48)} color="dark" fontWeight="bold">
          {`￥${order.total_amount ?? 0}`}
          {!!order.recharge_fee && (
            <Text size="h3" color="warning">
              {' + '}
              {$t({ defaultMessage: '￥{fee}(手续费)' }, { fee: order.recharge_fee })}
            </Text>
          )}
        </Text>
      </ScrollView>
      <ConfirmFooter onPress={() => void ask()}>{$t({ defaultMessage: '查询支付结果' })}</ConfirmFooter>
    </Page>
  );
}

const styles = StyleSheet.create({
  border: { alignSelf: 'stretch' },
  content: { alignItems: 'center', gap: whitespace, padding: whitespace_lg, backgroundColor: '#fff' },
});

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/recharge-transfer',
  component: RechargeTransfer,
  options: ({ route }) => ({
    title: route.params?.rechargeType ? wayName(route.params.rechargeType) : $t({ defaultMessage: '充值' }),
    ...(route.params?.handleBack && { headerLeft: () => <HeaderBack onPress={route.params.handleBack} /> }),
  }),
});
