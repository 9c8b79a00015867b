import { CardPress } from '#/components/button/CardPress';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import { useDocumentState } from '#/documents/documentStore';
import { EnteredQuantity } from '#/documents/EnteredQuantity';
import { keepChange } from '#/documents/keepChange';
import { listedLine } from '#/documents/matchingLine';
import { PricedAmount } from '#/documents/PricedAmount';
import { quantityBounds } from '#/services/documents/quantityBounds';
import type { GoodsRecord } from '#/services/goods/records';
import { useSession } from '#/services/session/session';
import {
  type Adjustment,
  changeAdjustmentLine,
  lineFor,
  saveAdjustmentLine,
} from '#/trade/stock/adjustment/adjustmentDocument';

interface Props {
  adjustment: Adjustment;
  goods: GoodsRecord;
  onPress: (goods: GoodsRecord) => void;
}

/** Shows a product with the quantity in the adjustment. */
export function AdjustGoodsRow({ adjustment, goods, onPress }: Props) {
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(adjustment, ({ order }) => listedLine(order.details, goods));
  const change = async (useQty: number) => {
    const counted = line ?? (await lineFor(adjustment, goods))?.line;
    if (!counted) return;
    keepChange(changeAdjustmentLine(adjustment, counted, { useQty }), (changed) =>
      saveAdjustmentLine(adjustment, changed),
    );
  };
  return (
    <CardPress onPress={() => onPress(goods)}>
      <GoodsView {...ofGoods(goods)}>
        <PricedAmount price={line && <EnteredQuantity quantity={line.itemUseQty} unit={line.itemUseUnit} />}>
          <SetAmount
            value={line?.itemUseQty ?? 0}
            {...quantityBounds('adjustment', setting, line?.itemUseQty)}
            onChange={change}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
