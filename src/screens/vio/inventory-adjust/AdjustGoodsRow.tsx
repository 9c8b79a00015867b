import { Pressable } from 'react-native';
import { GoodsView } from '#/components/GoodsView';
import { SetAmount } from '#/components/SetAmount';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/intl';
import { lineFor, saveAdjustmentLine } from '#/store/inventory/adjustmentDraft';
import { withUseQty } from '#/store/inventory/adjustmentLines';
import { useAppState } from '#/store/rootReducer';

interface Props {
  goods: GoodsRecord;
  onPress: (goods: GoodsRecord) => void;
}

/** A goods whose stock can be adjusted, with the quantity that is in the draft already. */
export function AdjustGoodsRow({ goods, onPress }: Props) {
  const line = useAppState(({ inventoryAdjust }) =>
    inventoryAdjust.order.details.find(({ itemNum }) => itemNum === goods.itemNum),
  );
  const change = async (quantity: number) => {
    const changed = line ?? (await lineFor(goods));
    if (changed) saveAdjustmentLine(withUseQty(changed, quantity));
  };
  return (
    <Pressable accessible={false} tabIndex={-1} onPress={() => onPress(goods)}>
      <GoodsView
        itemName={goods.itemName}
        itemSpec={goods.itemSpec}
        posImageDTOS={goods.posImageDTOS}
        extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' })]}
      >
        <SetAmount value={line?.itemUseQty ?? 0} onChange={(quantity) => void change(quantity)} />
      </GoodsView>
    </Pressable>
  );
}
