import { useState } from 'react';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useReturn } from '#/components/hooks/useReturn';
import { scanItem } from '#/devices/scanner/scanItem';
import { keepChange } from '#/documents/keepChange';
import { linesOfGoods, storedLine } from '#/documents/matchingLine';
import { ScanEntry } from '#/documents/ScanEntry';
import { bearsCode } from '#/services/goods/barcode';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { perUnit } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { getScannedGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import {
  saveDeliveryLine,
  useDeliveryOrder,
  useSavedDelivery,
} from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { deliveryScope } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { arrivingDeliveries } from '#/trade/purchase/supplierDelivery/deliveryLines';
import { useRole } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import type { DeliveryLine, SupplierDeliveryOrder } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { tellCountedAnew } from '#/trade/receiving/ticking';

const notOrdered = (code: string) => new Error($t({ defaultMessage: '商品{code}不在清单中' }, { code }));

/** Returns the goods of a code, if they are on the order. */
async function orderedGoods(order: SupplierDeliveryOrder, code: string): Promise<PurchaseGoods[]> {
  const found = await getScannedGoodsToPurchase(code, deliveryScope(order, 'received'));
  const carries = ({ itemBarcodes }: DeliveryLine) => bearsCode(itemBarcodes, code);
  if (found.length && !order.details.some(carries)) throw notOrdered(code);
  return found;
}

/** Receives goods by scanning them. Every scan counts one use unit. */
function DeliveryScan({ navigation }: ScreenProps) {
  const delivery = useSavedDelivery();
  const order = useDeliveryOrder(delivery);
  // The goods may have been received since.
  useReturn(navigation, () => {
    if (!delivery.get().order.details.length) navigation.goBack();
  });
  const role = useRole();
  const seesPrice = useMay(role.priceRight);
  const [scanned, setScanned] = useState<DeliveryLine>();
  const line = scanned && storedLine(order.details, scanned);

  const save = (changed: DeliveryLine) => saveDeliveryLine(delivery, changed);
  const take = (goods: PurchaseGoods) => {
    const ordered = arrivingDeliveries.toScan(linesOfGoods(delivery.get().order.details, goods));
    if (!ordered) throw notOrdered(goods.itemName);
    setScanned(ordered);
    keepChange(arrivingDeliveries.scan(ordered), save);
    tellCountedAnew(ordered, ordered.checkFlag);
  };
  return (
    <ScanEntry
      line={line}
      facts={[
        seesPrice && [
          $t({ defaultMessage: '配送价' }),
          line && perUnit(yuanText(role.priceOf(line)), line.itemUseUnit),
        ],
      ]}
      quantityTitle={$t({ defaultMessage: '收货数量' })}
      onChangeQuantity={(useQty) => line && keepChange(arrivingDeliveries.count(line, { useQty }), save)}
      onScan={(code) => scanItem(orderedGoods(delivery.get().order, code), take, code, { multiple: true })}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-delivery/scan-result',
  component: DeliveryScan,
  options: {
    title: $t({ defaultMessage: '供应商直送单' }),
    headerRight: () => <HeaderOrder onPress={() => navigate('vio/supplier-delivery/order-received', THE_DRAFT)} />,
  },
});
