import { StyleSheet, View } from 'react-native';
import { OrderItem, ofLine } from '#/components/goods/OrderItem';
import { Check } from '#/components/input/Check';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { keepChange } from '#/documents/keepChange';
import { orderTerms } from '#/documents/OrderTerms';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { useSession } from '#/services/session/session';
import { takeQuantity } from '#/trade/purchase/order/orderQuantity';
import { atPricesOf } from '#/trade/purchase/supplierDelivery/deliveryLines';
import { useRole } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import type { DeliveryLine } from '#/trade/purchase/supplierDelivery/supplierDelivery';

interface Props {
  line: DeliveryLine;
  /** Lets the user change quantity and memo. */
  editable?: boolean;
  /** Shows the received quantity instead of the ordered one. */
  isReceived?: boolean;
  onChange: (line: DeliveryLine) => void;
  /** Adds a box to tick when the goods have arrived. */
  onTick?: (line: DeliveryLine, checkFlag: boolean) => void;
  /** Absent if lines can't be removed. */
  onRemove?: (line: DeliveryLine) => void;
  onPress: (line: DeliveryLine) => void;
}

/** Shows a line of a direct delivery, with the price for the user's branch. */
export function DeliveryLineCard({ line, editable = false, isReceived, onChange, onTick, onRemove, onPress }: Props) {
  const role = useRole();
  const setting = useSession((state) => state.setting);
  const change = (asked: number, kind: AmountChange) => {
    const useQty = takeQuantity(asked, kind, line, 'half');
    if (useQty) keepChange(changeLine(line, { useQty }, { kind: 'delivery' }), onChange);
    else onRemove?.(line);
  };
  const [priced] = atPricesOf([line], role.priceOf);
  return (
    <View style={styles.row}>
      <View style={styles.card}>
        <OrderItem
          {...ofLine(priced!)}
          {...(isReceived && { itemUseQty: line.itemBranchReceivedUseQty, itemQty: line.itemBranchReceivedQty })}
          showAvatar={false}
          editable={editable}
          disabled={!onRemove}
          priceAuthority={role.priceRight}
          radix={line.orderBase || 1}
          {...quantityBounds('delivery', setting, line.itemUseQty)}
          extra={[orderTerms({ multiple: line.orderBase, least: line.minimumOrderQuantity })]}
          onChangeUseQty={change}
          onChangeMemo={(itemMemo) => onChange({ ...line, itemMemo })}
          onRemove={() => onRemove?.(line)}
          onPress={() => onPress(line)}
        />
      </View>
      {onTick && (
        <View style={styles.tick}>
          <Check
            checked={line.checkFlag}
            aria-label={line.itemName}
            onChange={(checkFlag) => onTick(line, checkFlag)}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  card: { flex: 1 },
  tick: { justifyContent: 'center', paddingRight: whitespace_lg, marginBottom: whitespace, backgroundColor: '#fff' },
});
