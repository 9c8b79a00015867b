import { StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { OrderExtraInfo } from '#/components/goods/OrderExtraInfo';
import { useRequest } from '#/components/hooks/useRequest';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { showTransferReceiptDone } from '#/screens/vio/transfer-confirm/receiptDone';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { confirmWMSOrder, type TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import { RECEIPT_PRICE } from '#/trade/transfer/in/receiptDocument';

export interface Params {
  /** The scanned label of the warehouse. */
  code: string;
  items: TransferReceiveLine[];
}

const LabelLine = ({ line }: { line: TransferReceiveLine }) => (
  <Card style={styles.card}>
    <View style={styles.row}>
      <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
        {line.itemName}
      </Text>
      <Text size="h3" color="dark">
        {quantityIn(line.itemUseQty, line.itemUseUnit)}
      </Text>
    </View>
    <Price price={line.itemUsePrice || 0} unit={line.itemUseUnit} authority={RECEIPT_PRICE} />
  </Card>
);

/** Shows the goods of one warehouse label, which are received together. */
function LabelReceipt({ route }: ScreenProps<Params>) {
  const { code, items } = route.params;
  const { run } = useRequest(() => confirmWMSOrder({ branchNum: getSession().user.branchNum, wmsLabel: code }), {
    onSuccess: () => showTransferReceiptDone($t({ defaultMessage: '操作成功' })),
  });
  return (
    <DocumentScreen
      head={
        <OrderExtraInfo>
          <Text size="h1" color="#fff">
            {code}
          </Text>
        </OrderExtraInfo>
      }
      lines={items}
      keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
      renderLine={(line) => <LabelLine line={line} />}
      footer={
        <ConfirmFooter disabled={!items.length} onPress={() => void run()}>
          {$t({ defaultMessage: '确认' })}
        </ConfirmFooter>
      }
    />
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace, marginBottom: whitespace_xs },
  name: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-confirm/wms-scan-result',
  component: LabelReceipt,
  options: { title: $t({ defaultMessage: '确认收货' }) },
});
