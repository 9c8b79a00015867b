import { useLoad } from '#/components/hooks/useLoad';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, unitChoice } from '#/documents/lineFields';
import { orderTerms } from '#/documents/OrderTerms';
import { LotRows } from '#/screens/vio/supplier-delivery/LotRows';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type PurchaseGoods, unitsToOrder } from '#/trade/purchase/purchaseLines';
import { saveDeliveryLine, useDelivery, useDeliveryOrder } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { readDeliveryGoods } from '#/trade/purchase/supplierDelivery/deliveryGoods';
import { atTransferPrice, deliveryLineNeedsLot, orderProblem } from '#/trade/purchase/supplierDelivery/deliveryLines';
import { DELIVERY_PRICE, roleNameOf, useRole } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import type { DeliveryLine } from '#/trade/purchase/supplierDelivery/supplierDelivery';

export interface Params {
  doc: string | undefined;
  item: DeliveryLine;
}

/** Edits the ordered quantity of a product. */
function DeliveryLineEditor({ navigation, route, goods }: ScreenProps<Params> & { goods: PurchaseGoods }) {
  const { item } = route.params;
  const delivery = useDelivery();
  const order = useDeliveryOrder(delivery);
  const user = useSession((state) => state.user);
  const setting = useSession((state) => state.setting);
  const role = useRole();
  const edit = useLineEdit(item, {
    kind: 'delivery',
    goods,
    isLotLine: deliveryLineNeedsLot(item, order),
  });
  const { setLine, change, adjusted } = edit;
  const line = atTransferPrice(edit.line, item, goods, setting);
  const units = unitsToOrder(goods, item, setting.enableAssistUnit);

  const confirmLine = () => {
    const problem = orderProblem(line, goods, roleNameOf(user), setting) ?? edit.problem;
    if (problem) return Modal.error(problem);
    const { itemTransferPrice } = line;
    saveDeliveryLine(delivery, { ...adjusted(), itemTransferPrice, preItemUseRate: undefined, confirmed: true });
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsHead
          line={line}
          goods={goods}
          barcode={line.itemBarcodes}
          extra={[orderTerms({ multiple: goods.orderBase, least: goods.minimumOrderQuantity })]}
        >
          <Price price={String(round(role.priceOf(line), 4))} unit={line.itemUseUnit} authority={DELIVERY_PRICE} />
        </GoodsHead>
      }
      fields={[
        {
          title: $t({ defaultMessage: '数量' }),
          value: line.itemUseQty,
          onChange: change.useQty,
          extra: unitChoice(line, change, units),
        },
        {
          title: $t({ defaultMessage: '基本数量' }),
          value: line.itemQty,
          onChange: change.qty,
          extra: line.itemUnit,
        },
        giftField(line, change, units),
      ]}
      entered={line}
      onConfirm={confirmLine}
    >
      <LotRows line={edit.line} order={order} onChange={setLine} />
      <LineMemo line={edit.line} maxLength={100} onChange={setLine} />
    </LineEditor>
  );
}

function DeliveryLineScreen(props: ScreenProps<Params>) {
  const delivery = useDelivery();
  const { item } = props.route.params;
  const goods = useLoad(() => readDeliveryGoods(delivery.get().order, item), [delivery, item]);
  return <Loaded from={goods}>{(found) => <DeliveryLineEditor {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-delivery/edit',
  component: DeliveryLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
