import { useState } from 'react';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useReturn } from '#/components/hooks/useReturn';
import { CompactListItem } from '#/components/list/CompactListItem';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Toast } from '#/components/overlay/Toast';
import { keepChange } from '#/documents/keepChange';
import { ScanEntry } from '#/documents/ScanEntry';
import { LeaveScan } from '#/screens/vio/transfer-confirm/LeaveScan';
import { cutToExpected, hasArrived, scannedTransferLine } from '#/screens/vio/transfer-confirm/receiveScanned';
import type { Changed } from '#/services/documents/changeLine';
import { keyWithUnit } from '#/services/documents/lineKey';
import { quantityIn } from '#/services/documents/quantityText';
import { rateOf } from '#/services/goods/units';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { quotient } from '#/services/numbers/round';
import { perUnit } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { tellCountedAnew } from '#/trade/receiving/ticking';
import { receiptPriceAuthority, useTransferReceipt } from '#/trade/transfer/in/receiptDocument';
import { arrivingTransfers, receivingRules } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** Receives goods by scanning them one after the other. */
function ReceiptScan({ navigation }: ScreenProps) {
  const { document, state, first, setLine } = useTransferReceipt();
  const mayPrice = useMay(receiptPriceAuthority(first));
  const [current, setCurrent] = useState<string>();
  const line = state.items.find((each) => keyWithUnit(each) === current);
  // The receipt may have been sent since.
  useReturn(navigation, () => {
    if (!document.get().orders.size) navigation.goBack();
  });

  const receive = (counted: Changed<ReceivedLine>, confirmed = true) => {
    const received = cutToExpected(counted);
    if (received.isCut) {
      const { itemName } = received.line;
      Toast.fail($t({ defaultMessage: '商品{itemName}收货数量不可超过配送数量' }, { itemName }), 2);
    }
    keepChange(received, (changed) => setLine({ ...changed, confirmed }));
  };
  const scan = async (code: string) => {
    const found = await scannedTransferLine(document.get().items, code);
    if (!found) return;
    setCurrent(keyWithUnit(found));
    // Lines that can't be changed arrive completely or not at all, so the quantity of a tick counts.
    const held = receivingRules().isFixed && found.confirmed ? { ...found, isCounted: true } : found;
    receive(arrivingTransfers.scan(held));
    tellCountedAnew(held, held.confirmed);
  };

  const counted = (quantity: number) => quantityIn(quantity, line?.itemUseUnit);
  const arrivedBefore = line?.outOrderDetailInQty || 0;
  return (
    <ScanEntry
      line={line}
      facts={[
        mayPrice && [
          $t({ defaultMessage: '配送价' }),
          line && perUnit(yuanText(line.itemUsePrice || 0), line.itemUseUnit),
        ],
        [$t({ defaultMessage: '配送数量' }), counted(line?.maxItemUseQty ?? 0)],
        !!line &&
          arrivedBefore > 0 && [$t({ defaultMessage: '已收数量' }), counted(quotient(arrivedBefore, rateOf(line)))],
      ]}
      quantityTitle={$t({ defaultMessage: '实收数量' })}
      onChangeQuantity={
        line && !hasArrived(line)
          ? (useQty) => receive(arrivingTransfers.count(line, { useQty }), line.confirmed)
          : undefined
      }
      below={
        !!line?.itemLotNumber && (
          <CompactListItem title={$t({ defaultMessage: '批次' })}>{line.itemLotNumber}</CompactListItem>
        )
      }
      onScan={scan}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-confirm/scan-result',
  component: ReceiptScan,
  options: ({ navigation }) => ({
    title: $t({ defaultMessage: '调拨收货' }),
    gestureEnabled: false,
    headerLeft: () => <LeaveScan goBack={() => navigation.goBack()} />,
    headerRight: () => (
      <>
        <HeaderOrder onPress={() => navigate('vio/transfer-confirm/order')} />
        <CameraScanner />
      </>
    ),
  }),
});
