import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { OrderExtraInfo } from '#/components/goods/OrderExtraInfo';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_size_h3, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { ReceiptFields } from '#/trade/purchase/receipt/ReceiptFields';
import { type Receipt, useReceiptOrder } from '#/trade/purchase/receipt/receiptDocument';

interface Props {
  receipt: Receipt;
  /** Hides the fields at first, to leave room for the lines. */
  startsClosed?: boolean;
}

/** The supplier, the branch and the storehouse. A press shows or hides the fields of the receipt. */
export function ReceiptHead({ receipt, startsClosed = false }: Props) {
  const { supplierName, branchName, storehouseName, purchaseOrderFid } = useReceiptOrder(receipt);
  const [isOpen, setOpen] = useState(!startsClosed);
  return (
    <>
      <Pressable role="button" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)}>
        <OrderExtraInfo>
          <View style={styles.row}>
            <View style={styles.facts}>
              <Text size="h3" color="#fff">
                {[supplierName, branchName].filter(Boolean).join(' · ')}
              </Text>
              <Text size="md" color="#fff">
                {[purchaseOrderFid, storehouseName].filter(Boolean).join(' · ')}
              </Text>
            </View>
            <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size_h3} color="#fff" />
          </View>
        </OrderExtraInfo>
      </Pressable>
      {isOpen && <ReceiptFields receipt={receipt} />}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  facts: { flex: 1, gap: whitespace_xs },
});
