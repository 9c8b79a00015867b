import { Pressable } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import { useDocumentState } from '#/documents/documentStore';
import { quantityBounds } from '#/services/documents/quantityBounds';
import type { GoodsRecord } from '#/services/goods/records';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Adjustment, lineFor, saveAdjustmentLine } from '#/trade/stock/adjustment/adjustmentDocument';
import { withUseQty } from '#/trade/stock/adjustment/adjustmentLines';

interface Props {
  adjustment: Adjustment;
  goods: GoodsRecord;
  onPress: (goods: GoodsRecord) => void;
}

/** A product whose stock can be adjusted, with the quantity that is in the draft already. */
export function AdjustGoodsRow({ adjustment, goods, onPress }: Props) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(adjustment, ({ order }) =>
    order.details.find(({ itemNum }) => itemNum === goods.itemNum),
  );
  const change = async (quantity: number) => {
    const changed = line ?? (await lineFor(adjustment, goods));
    if (changed) saveAdjustmentLine(adjustment, withUseQty(changed, quantity));
  };
  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => onPress(goods)}>
      <GoodsView
        itemName={goods.itemName}
        itemSpec={goods.itemSpec}
        posImageDTOS={goods.posImageDTOS}
        extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' })]}
      >
        <SetAmount value={line?.itemUseQty ?? 0} {...quantityBounds('adjustment', setting)} onChange={change} />
      </GoodsView>
    </Pressable>
  );
}
