import { useRef } from 'react';
import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Text } from '#/components/text/Text';
import { useDocumentState } from '#/documents/documentStore';
import { openLine } from '#/documents/openLine';
import { PricedAmount } from '#/documents/PricedAmount';
import { quantityIn } from '#/services/documents/quantityText';
import { orderStatistic } from '#/services/documents/statistics';
import type { GoodsRecord } from '#/services/goods/records';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { countedNum } from '#/trade/stock/count/catalogueQueries';
import { counting, removeCountedLine, saveCountedLine } from '#/trade/stock/count/countDocument';
import { asShown, countBounds, inUseUnit, withMore } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';
import { openCountedLine } from '#/trade/stock/count/stockTakingLookup';

const KIT = 4;

/** Opens the editor on the line of a product. */
export async function openCountedGoods(goods: GoodsRecord): Promise<void> {
  const item = await openCountedLine(goods);
  if (item) openLine('vio/stock-taking/detail', { item });
}

/** Returns the counted quantity of a product with its unit. Goods kept by lot show the sum of their lots. */
function countedSoFar(lines: readonly StockTakingLine[], { itemLotNumber, itemUseUnit }: StockTakingLine): string {
  const { amount, quantity } = orderStatistic((itemLotNumber ? lines : lines.slice(0, 1)).map(asShown));
  return amount ? quantity : quantityIn(0, itemUseUnit);
}

/** Shows a product of the catalogue with its counted quantity, or that of its kit. */
export function CountGoodsRow({ goods }: { goods: GoodsRecord }) {
  const details = useDocumentState(counting, ({ order }) => order.details);
  const isMeant = ({ itemNum }: StockTakingLine) => itemNum === countedNum(goods);
  const lines = details.filter(isMeant);
  const [first] = lines;

  /**
   * Whether this stepper has added the line. A step back to 0 then removes it, while a typed 0 means that there is no
   * stock.
   */
  const hasMadeLine = useRef(false);
  const change = async (quantity: number, kind: AmountChange) => {
    const known = counting.get().order.details.find(isMeant);
    const isTakenBack = !quantity && kind === 'subtract' && (!known || hasMadeLine.current);
    if (isTakenBack) return known && removeCountedLine(known);
    const line = known ?? (await openCountedLine(goods));
    if (!line) return;
    hasMadeLine.current = kind !== 'input' && (!known || hasMadeLine.current);
    const more = difference(quantity, line.itemUseQty ?? 0);
    saveCountedLine(kind === 'input' ? { ...line, ...inUseUnit(quantity, line) } : withMore(line, more));
  };
  return (
    <CardPress onPress={() => void openCountedGoods(goods)}>
      <GoodsView
        showImage={false}
        itemName={
          goods.itemType === KIT ? $t({ defaultMessage: '【组合】{name}' }, { name: goods.itemName }) : goods.itemName
        }
        itemSpec={goods.itemSpec}
        barcode={goods.itemBarcodes}
      >
        <PricedAmount
          price={
            first && (
              <Text size="sm" color="primary">
                {$t({ defaultMessage: '已盘：{quantity}' }, { quantity: countedSoFar(lines, first) })}
              </Text>
            )
          }
        >
          <SetAmount value={first?.itemUseQty ?? 0} {...countBounds} onChange={change} />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
