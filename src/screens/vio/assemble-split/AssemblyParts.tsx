import { StyleSheet } from 'react-native';
import { OrderItem } from '#/components/goods/OrderItem';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { keepChange } from '#/documents/keepChange';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { barcodeText } from '#/services/goods/barcode';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import {
  type Assembly,
  assembleSplitStock,
  assemblyPrice,
  changeAssembled,
  changeOrder,
  kitAsLine,
  kitFromLine,
  putLine,
  STOCK_RIGHT,
  useIsAssembleSplitEditable,
} from '#/trade/production/assembly/assembleSplitDocument';
import { kitMoney } from '#/trade/production/assembly/kitMoney';

interface Props {
  assembly: Assembly;
  order: AssembleSplitOrder;
  /** The index of the order in the document. */
  index: number;
}

const barcodeOf = ({ itemBarcodes, itemBarcode }: Pick<AssembleSplitOrder, 'itemBarcodes' | 'itemBarcode'>) =>
  barcodeText(itemBarcodes ?? itemBarcode ?? '');

/** Shows the kit of an order, above its parts. */
export function KitCard({ assembly, order, index }: Props) {
  const isEditable = useIsAssembleSplitEditable(order);
  const setting = useSession((state) => state.setting);
  const kit = kitAsLine(order);
  return (
    <>
      <Text color="grey" style={styles.heading}>
        {order.assembleSplitType === '组合'
          ? $t({ defaultMessage: '待组合商品' })
          : $t({ defaultMessage: '待拆分商品' })}
      </Text>
      <OrderItem
        disabled
        showAvatar={false}
        enableMemo={false}
        editable={isEditable}
        itemName={order.itemName}
        itemLotNumber={order.assembleSplitLotNumber}
        itemUsePrice={kit.itemUsePrice}
        itemUseQty={order.assembleSplitUseAmount}
        itemUseUnit={order.assembleSplitUseUnit}
        itemMoney={kitMoney(order)}
        extra={[barcodeOf(order)]}
        {...quantityBounds('assembly', setting)}
        onChange={(amount) =>
          keepChange(changeAssembled(kit, amount), (changed) => changeOrder(assembly, index, kitFromLine(changed)))
        }
        onPress={() => navigate('vio/assemble-split/edit', { item: kit, index, doc: assembly.key })}
      />
      <Text color="grey" style={styles.heading}>
        {$t({ defaultMessage: '明细商品' })}
      </Text>
    </>
  );
}

/** Shows one part of the kit. */
export function PartCard({ assembly, order, index, line }: Props & { line: AssembleSplitLine }) {
  const isEditable = useIsAssembleSplitEditable(order);
  const seesStock = useMay(STOCK_RIGHT);
  const mayRemove = useSession(({ setting }) => setting.canChangeSpiltDetail) && isEditable;
  const setting = useSession((state) => state.setting);
  const change = (useQty: number) =>
    keepChange(changeAssembled(line, useQty), (edited) => changeOrder(assembly, index, putLine(line, edited)));
  return (
    <OrderItem
      disabled={!mayRemove}
      showAvatar={false}
      enableMemo={false}
      editable={isEditable}
      itemName={line.itemName}
      itemLotNumber={line.itemLotNumber}
      itemUsePrice={assemblyPrice(line, order, line.itemUsePrice, line.itemUseQty)}
      itemUseQty={line.itemUseQty}
      itemUseUnit={line.itemUseUnit}
      itemMoney={bookedMoney(line)}
      extra={[
        barcodeOf(line),
        seesStock && $t({ defaultMessage: '库存：{stock}' }, { stock: assembleSplitStock(line) }),
      ]}
      {...quantityBounds('assembly', setting)}
      onChange={change}
      onRemove={() => change(0)}
      onPress={() => navigate('vio/assemble-split/edit', { item: line, index, doc: assembly.key, isDetailGood: true })}
    />
  );
}

const styles = StyleSheet.create({ heading: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace_xs } });
