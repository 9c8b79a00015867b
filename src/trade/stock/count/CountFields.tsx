import { type ReactNode, useState } from 'react';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { SwitchItem } from '#/components/input/SwitchItem';
import { ListItem } from '#/components/list/ListItem';
import { quantityIn } from '#/services/documents/quantityText';
import { $t } from '#/services/text/intl';
import type { Counted } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';
import { labelTyped, repackTyped, typeCount } from '#/trade/stock/count/typedCount';
import { useTypedCount } from '#/trade/stock/count/useTypedCount';

/**
 * The typed quantity of a line. It starts empty, so that a remark alone doesn't change the count. `isWeighed` tells
 * whether a line has pieces with a weight of their own, and `label` is the quantity on a scanned label.
 */
export function useCountEntry(isWeighed: (line: StockTakingLine) => boolean, label?: Counted) {
  const [typed, setTyped] = useState(() => labelTyped(label));
  const { onFocus, take, isTaken } = useTypedCount(typed, setTyped);
  return {
    entry: typed.entry,
    onFocus,
    isTaken,
    /** Converts the typed quantity to the units of the changed line. */
    repack: (from: StockTakingLine, to: StockTakingLine) => setTyped(repackTyped(typed, from, to, isWeighed(to))),
    /** Returns the function that takes the digits of a field. */
    typeInto: (field: keyof Counted, line: StockTakingLine) => (quantity: number | null) => {
      const next = typeCount(typed, field, { quantity, line, isWeighed: isWeighed(line) });
      take(next, next.entry?.itemUseQty ?? 0, $t({ defaultMessage: '盘点数量' }));
    },
  };
}

interface Props {
  /** The line with its current units and rate. */
  line: StockTakingLine;
  count: ReturnType<typeof useCountEntry>;
  /** The quantities that the line had before. */
  before: Partial<Counted>;
  /** Whether the typed quantity is added to the earlier one. */
  adds: boolean;
  onAdds: (adds: boolean) => void;
  /** Rows between the fields and the earlier quantities. */
  children?: ReactNode;
}

/** Returns a text such as "2箱/24个". */
export const countedText = (
  { itemUseQty, itemQty }: Partial<Counted>,
  { itemUseUnit, itemUnit }: Pick<StockTakingLine, 'itemUseUnit' | 'itemUnit'>,
): string => `${quantityIn(itemUseQty ?? 0, itemUseUnit)}/${quantityIn(itemQty ?? 0, itemUnit)}`;

/** The two fields of a count, the earlier quantities, and the choice to add to them. */
export const CountFields = ({ line, count, before, adds, onAdds, children }: Props) => (
  <>
    <NumberInputItem
      nullable
      autoFocus
      selectTextOnFocus
      enableNegative={false}
      precision={3}
      title={$t({ defaultMessage: '盘点数量({unit})' }, { unit: line.itemUseUnit })}
      placeholder={$t({ defaultMessage: '输入盘点数量' })}
      value={count.entry?.itemUseQty}
      onFocus={count.onFocus}
      onChangeText={count.typeInto('itemUseQty', line)}
    />
    <NumberInputItem
      nullable
      selectTextOnFocus
      enableNegative={false}
      precision={3}
      title={$t({ defaultMessage: '基本数量({unit})' }, { unit: line.itemUnit })}
      value={count.entry?.itemQty}
      onFocus={count.onFocus}
      onChangeText={count.typeInto('itemQty', line)}
    />
    {children}
    {/* Goods may have been weighed without counting their pieces. */}
    {((before.itemUseQty ?? 0) > 0 || (before.itemQty ?? 0) > 0) && (
      <ListItem title={$t({ defaultMessage: '已盘数量' })} extra={countedText(before, line)} />
    )}
    <SwitchItem title={$t({ defaultMessage: '累加' })} value={adds} onValueChange={onAdds} />
  </>
);
