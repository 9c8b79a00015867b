import { StyleSheet, View } from 'react-native';
import { OrderExtraInfo } from '#/components/goods/OrderExtraInfo';
import { CheckAll } from '#/components/input/CheckAll';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { OrderNotes } from '#/documents/OrderNotes';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { showReturnSaved } from '#/screens/vio/return-order/returnDone';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';
import {
  changePurchaseReturn,
  PURCHASE_RETURN_PRICE,
  RETURN_AUDIT,
  savePurchaseReturnLine,
  usePurchaseReturn,
  usePurchaseReturnOrder,
} from '#/trade/purchase/return/returnDocument';
import { receivedReturn } from '#/trade/purchase/return/returnKind';
import { isReturnLineConfirmed, returnTotals } from '#/trade/purchase/return/returnLines';
import { TickedLineCard } from '#/trade/purchase/TickedLineCard';

/** Chooses the goods of a receipt to return. */
function ReceivedReturn() {
  const document = usePurchaseReturn();
  const order = usePurchaseReturnOrder(document);
  const { details } = order;
  const hasAll = details.length > 0 && details.every(isReturnLineConfirmed);
  const submit = useDocumentSubmit(receivedReturn, document, (saved) => showReturnSaved(document, saved));

  return (
    <DocumentScreen
      lines={details}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => (
        <TickedLineCard
          item={line}
          priceAuthority={PURCHASE_RETURN_PRICE}
          onTick={(item, confirmed) => savePurchaseReturnLine(document, { ...item, confirmed })}
          onPress={(item) => navigate('vio/return-order/edit', { item, doc: document.key })}
        />
      )}
      head={
        <>
          <OrderExtraInfo>
            <View style={styles.facts}>
              <Text size="h1" color="#fff">
                {order.receiveOrderFid}
              </Text>
              <Text size="md" color="#fff">
                {[order.supplierName, order.branchName].filter(Boolean).join(' · ')}
              </Text>
            </View>
          </OrderExtraInfo>
          <OrderNotes order={order} onChange={(changes) => changePurchaseReturn(document, changes)} />
        </>
      }
      footer={
        <PurchaseFooter
          // The totals of the whole receipt. The question before a save names the returned goods.
          totals={returnTotals(details)}
          priceRight={PURCHASE_RETURN_PRICE}
          auditRight={RETURN_AUDIT}
          submit={submit}
          above={
            <CheckAll
              checked={hasAll}
              disabled={!details.length}
              onPress={() =>
                changePurchaseReturn(document, { details: details.map((line) => ({ ...line, confirmed: !hasAll })) })
              }
            />
          }
        />
      }
    />
  );
}

const styles = StyleSheet.create({ facts: { gap: whitespace_xs } });

export const StackScreen = defineScreen({
  name: 'vio/return-order/select-order',
  component: ReceivedReturn,
  options: { title: $t({ defaultMessage: '退货清单' }) },
});
