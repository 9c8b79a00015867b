import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { Balance } from '#/devices/scale/Balance';
import { GoodsHead } from '#/documents/GoodsHead';
import { InfoCard } from '#/documents/InfoCard';
import { LineEditor, type NumberField } from '#/documents/LineEditor';
import { giftField } from '#/documents/lineFields';
import { LotRows } from '#/screens/vio/supplier-delivery/LotRows';
import { lineMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, quotient, round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { lastReceivedAt } from '#/trade/purchase/receipt/receiptPrices';
import {
  saveDeliveryLine,
  useDeliveryOrder,
  useIsReceiving,
  useMayChangeLines,
  useSavedDelivery,
} from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { readDeliveryGoods } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import {
  arrivingDeliveries,
  atTransferPrice,
  deliveryLimits,
  deliveryLineNeedsLot,
  orderedInUnitOf,
  receiptProblem,
} from '#/trade/purchase/supplierDelivery/deliveryLines';
import { DELIVERY_PRICE, DELIVERY_RECEIVED, roleNameOf } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import type { DeliveryLine } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { useArrivingLine } from '#/trade/receiving/useArrivingLine';

export interface Params {
  doc: string | undefined;
  item: DeliveryLine;
}

const TRANSFER_PRICE = '配送价查看';
const nothing = () => {};

interface Props extends ScreenProps<Params> {
  goods: PurchaseGoods;
}

/** Edits the received quantity of a product, counted or weighed. */
function ReceivedLine({ navigation, route, goods }: Props) {
  const { item } = route.params;
  const delivery = useSavedDelivery();
  const order = useDeliveryOrder(delivery);
  const user = useSession((state) => state.user);
  const setting = useSession((state) => state.setting);
  const preferences = useSession((state) => state.preferences);
  const isReceiving = useIsReceiving(order);
  const mayChange = useMayChangeLines(delivery, order);
  const editable = isReceiving || mayChange;
  const isLotLine = deliveryLineNeedsLot(item, order);
  const edit = useArrivingLine(arrivingDeliveries, item, { goods, isLotLine });
  const { setLine, change, adjusted, isCounted } = edit;
  const [isTyped, setTyped] = useState(false);
  const line = isTyped ? atTransferPrice(edit.line, item, goods, setting) : edit.line;
  const weigh = (weight: number) => {
    setTyped(false);
    edit.scale.onChange(weight);
  };
  const isWeighed = editable && preferences.enableScale && order.orderSource !== 'WMS';

  const confirmLine = () => {
    const limits = deliveryLimits(order, line, goods, setting);
    const problem = receiptProblem(line, limits, roleNameOf(user), setting, may(DELIVERY_PRICE)) ?? edit.problem;
    if (problem) return Modal.error(problem);
    const kept = orderedInUnitOf(adjusted(), line);
    saveDeliveryLine(delivery, {
      ...kept,
      itemTransferPrice: line.itemTransferPrice,
      preItemUseRate: undefined,
      confirmed: true,
      isCounted,
      // A typed quantity also ticks the line.
      checkFlag: (isReceiving && isCounted) || kept.checkFlag,
    });
    navigation.goBack();
  };

  const received = order.orderState === DELIVERY_RECEIVED;
  const useQty: NumberField = {
    title: $t({ defaultMessage: '收货数量({unit})' }, { unit: line.itemUseUnit }),
    value: (received ? line.itemBranchReceivedUseQty : line.itemUseQty) ?? 0,
    onChange: change.useQty,
    editable: editable && !received,
    autoFocus: !isWeighed,
  };
  const qty: NumberField = {
    title: $t({ defaultMessage: '收货基本数量({unit})' }, { unit: line.itemUnit }),
    value: (received ? line.itemBranchReceivedQty : line.itemQty) ?? 0,
    onChange: (quantity) => {
      setTyped(true);
      change.qty(quantity);
    },
    editable: editable && !received,
  };
  const money: NumberField = {
    title: $t({ defaultMessage: '收货配送金额(元)' }),
    value: received
      ? (line.itemTransferReceiveMoney ?? 0)
      : lineMoney({ itemPrice: line.itemTransferPrice, itemQty: line.itemQty }),
    onChange: nothing,
    precision: 2,
    editable: false,
  };

  return (
    <LineEditor
      head={
        <>
          <GoodsHead
            line={line}
            goods={goods}
            barcode={line.itemBarcodes}
            extra={[lastReceivedAt(goods, line.itemUnit)]}
          />
          <LineFacts line={line} goods={goods} />
        </>
      }
      fields={[
        useQty,
        qty,
        may(TRANSFER_PRICE) && money,
        {
          ...giftField(line, change, [], editable),
          title: $t({ defaultMessage: '赠品数量({unit})' }, { unit: line.itemPresentUnit || line.itemUseUnit }),
          extra: undefined,
        },
      ]}
      entered={[edit.line, edit.scale.entries > 0]}
      onConfirm={editable ? confirmLine : undefined}
      beside={isWeighed && <Balance.AddUp onPress={edit.addUp} />}
    >
      <LotRows line={edit.line} order={order} editable={editable} onChange={setLine} />
      {isWeighed && <Balance {...edit.scale} onChange={weigh} />}
    </LineEditor>
  );
}

/** Shows the ordered quantity, the stock and the price for the store. */
function LineFacts({ line, goods }: { line: DeliveryLine; goods: PurchaseGoods }) {
  const ifSeen = (right: string, figure: number) => (may(right) ? figure : '***');
  const rate = line.itemUseRate || 1;
  const stock = ifSeen('库存查询', quotient(goods.itemInventoryQty || 0, rate));
  const price = ifSeen(TRANSFER_PRICE, round(product(line.itemTransferPrice || 0, rate), 4));
  return (
    <InfoCard
      title={$t({ defaultMessage: '商品详情' })}
      facts={[
        [$t({ defaultMessage: '库存：' }), quantityIn(stock, line.itemUseUnit)],
        [$t({ defaultMessage: '采购数量：' }), quantityIn(line.purchaseAmount || 0, line.itemUseUnit, 4)],
        [$t({ defaultMessage: '配送单价：' }), $t({ defaultMessage: '{price}元' }, { price })],
        [$t({ defaultMessage: '备注：' }), line.itemMemo ?? ''],
      ]}
    />
  );
}

function ReceivedLineScreen(props: ScreenProps<Params>) {
  const delivery = useSavedDelivery();
  const { item } = props.route.params;
  const goods = useLoad(() => readDeliveryGoods(delivery.get().order, item), [delivery, item]);
  return <Loaded from={goods}>{(found) => <ReceivedLine {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-delivery/edit-received',
  component: ReceivedLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
