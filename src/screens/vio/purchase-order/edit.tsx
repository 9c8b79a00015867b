import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, lineFields, unitChoice } from '#/documents/lineFields';
import { orderTerms } from '#/documents/OrderTerms';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { highestPrice, readOrderedGoods } from '#/trade/purchase/order/orderedGoods';
import { termsProblem } from '#/trade/purchase/order/orderQuantity';
import { PURCHASE_PRICE, savePurchaseLine, usePurchase } from '#/trade/purchase/order/purchaseDocument';
import type { PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { type PurchaseGoods, unitsToOrder } from '#/trade/purchase/purchaseLines';
import { hasQuantity } from '#/trade/purchase/receipt/receiptLines';

export interface Params {
  doc: string | undefined;
  item: PurchaseOrderLine;
  /** Read by the screen unless given. */
  goods?: PurchaseGoods;
}

interface Props extends ScreenProps<Params> {
  goods: PurchaseGoods;
  /** The highest price per base unit. */
  limit?: number;
}

/** Edits the quantity, unit, price and free goods of a line. */
function PurchaseLine({ navigation, route, goods, limit }: Props) {
  const purchase = usePurchase();
  const setting = useSession((state) => state.setting);
  const mayPrice = useMay(PURCHASE_PRICE);
  const edit = useLineEdit(route.params.item, { kind: 'purchase', goods });
  const { line, setLine, change } = edit;
  const units = unitsToOrder(goods, route.params.item, setting.enableAssistUnit);

  const problemOf = (ordered: PurchaseOrderLine): string | undefined => {
    const { itemUseQty, itemPrice } = ordered;
    if (!hasQuantity(ordered)) return $t({ defaultMessage: '数量不可以为0' });
    if (limit !== undefined && itemPrice > limit) {
      return $t({ defaultMessage: '基本单价不可以超过{price}' }, { price: mayPrice ? limit : '***' });
    }
    return edit.problem ?? termsProblem(itemUseQty, goods);
  };
  const confirmLine = () => {
    const problem = problemOf(line);
    if (problem) return Modal.error(problem);
    savePurchaseLine(purchase, edit.adjusted());
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsHead
          line={line}
          goods={goods}
          barcode={line.itemBarcodes}
          extra={[
            !!goods.storeItemSupplierCost &&
              mayPrice &&
              $t(
                { defaultMessage: '约定价格：¥{price}/{unit}' },
                { price: unitPriceText(goods.storeItemSupplierCost), unit: line.itemUnit },
              ),
            orderTerms({ multiple: goods.orderBase, least: goods.minimumOrderQuantity }),
          ]}
        />
      }
      fields={[
        ...lineFields(line, change, {
          quantityTitle: $t({ defaultMessage: '订货数量' }),
          unit: unitChoice(line, change, units),
          hidden: !mayPrice,
        }),
        giftField(line, change, units),
      ]}
      entered={line}
      onConfirm={confirmLine}
    >
      <LineMemo line={line} maxLength={100} onChange={setLine} />
    </LineEditor>
  );
}

function PurchaseLineScreen(props: ScreenProps<Params>) {
  const purchase = usePurchase();
  const { item, goods: known } = props.route.params;
  const loaded = useLoad(async () => {
    const goods = known ?? (await readOrderedGoods(purchase.get().order, item));
    return { goods, limit: await highestPrice(goods) };
  }, [purchase, item, known]);
  return <Loaded from={loaded}>{(found) => <PurchaseLine {...props} {...found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-order/edit',
  component: PurchaseLineScreen,
  options: { title: $t({ defaultMessage: '商品编辑' }) },
});
