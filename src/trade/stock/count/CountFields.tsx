import { type ReactNode, useState } from 'react';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { SwitchItem } from '#/components/input/SwitchItem';
import { ListItem } from '#/components/list/ListItem';
import { quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type Counted, inBaseUnit, inUseUnit, repacked } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';
import { useTypedCount } from '#/trade/stock/count/useTypedCount';

/** The typed quantity of a line. It starts empty, so that a remark alone doesn't change the count. */
export function useCountEntry(keepsUseQty: (line: StockTakingLine) => boolean, start?: Counted) {
  const [entry, setEntry] = useState(start);
  /** How much a piece weighs, once both were typed. Only for goods that are counted in pieces and weighed. */
  const [pieceQty, setPieceQty] = useState<number>();
  /** A weight that was there before the pieces. It stays, however many of them are typed. */
  const [weight, setWeight] = useState(start?.itemQty);
  const typed = useTypedCount(entry, setEntry);
  const take = (next: Counted | undefined) =>
    typed.take(next, next?.itemUseQty ?? 0, $t({ defaultMessage: '盘点数量' }));
  return {
    entry,
    onFocus: typed.onFocus,
    isTaken: typed.isTaken,
    /** Converts the typed quantity to the units of the changed line. */
    repack(from: StockTakingLine, to: StockTakingLine) {
      setPieceQty(undefined);
      setWeight(undefined);
      if (entry) setEntry(repacked(entry, from, to) as Counted);
    },
    /** An emptied field means not counted. */
    typeUseQty(quantity: number | null, line: StockTakingLine) {
      if (quantity === null) take(undefined);
      else if (quantity && weight && keepsUseQty(line)) take({ itemUseQty: quantity, itemQty: weight });
      else take(inUseUnit(quantity, pieceQty ? { ...line, itemUseRate: pieceQty } : line));
    },
    /** Without a weight, that of typed pieces is calculated again. */
    typeQty(quantity: number | null, line: StockTakingLine) {
      const before = entry ?? { itemUseQty: 0, itemQty: 0 };
      const pieces = keepsUseQty(line) ? before.itemUseQty : 0;
      const isWeighedFirst = !!weight || !pieces;
      setWeight(isWeighedFirst && quantity ? quantity : undefined);
      setPieceQty(!isWeighedFirst && quantity ? quotient(quantity, pieces) : undefined);
      if (pieces && !quantity) take(inUseUnit(pieces, line));
      else take(quantity === null ? undefined : inBaseUnit(quantity, line, before, keepsUseQty(line)));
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

const shown = (quantity: number | undefined) => round(quantity ?? 0, 3);

/** Returns a text such as "2箱/24个". */
export const countedText = (
  { itemUseQty, itemQty }: Partial<Counted>,
  { itemUseUnit, itemUnit }: Pick<StockTakingLine, 'itemUseUnit' | 'itemUnit'>,
): string => `${shown(itemUseQty)}${itemUseUnit}/${shown(itemQty)}${itemUnit}`;

/** The two fields of a count, the earlier quantities, and the choice to add to them. */
export const CountFields = ({ line, count, before, adds, onAdds, children }: Props) => (
  <>
    <NumberInputItem
      nullable
      autoFocus
      selectTextOnFocus
      enableNegative={false}
      title={$t({ defaultMessage: '盘点数量({unit})' }, { unit: line.itemUseUnit })}
      placeholder={$t({ defaultMessage: '输入盘点数量' })}
      value={count.entry?.itemUseQty}
      onFocus={count.onFocus}
      onChangeText={(quantity) => count.typeUseQty(quantity, line)}
    />
    <NumberInputItem
      nullable
      selectTextOnFocus
      enableNegative={false}
      title={$t({ defaultMessage: '基本数量({unit})' }, { unit: line.itemUnit })}
      value={count.entry?.itemQty}
      onFocus={count.onFocus}
      onChangeText={(quantity) => count.typeQty(quantity, line)}
    />
    {children}
    {(before.itemUseQty ?? 0) > 0 && (
      <ListItem title={$t({ defaultMessage: '已盘数量' })} extra={countedText(before, line)} />
    )}
    <SwitchItem title={$t({ defaultMessage: '累加' })} value={adds} onValueChange={onAdds} />
  </>
);
