import { useLivePicks } from '#/components/picker/useLivePicks';
import { CandidateRow } from '#/trade/mall/goods/CandidateRow';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

/** What both screens of one choice are opened with. */
export interface CandidatePicks {
  value: readonly MallProductRow[];
  /** Gets the whole list as the screen opens, and after each change. */
  onChange: (picked: MallProductRow[]) => void;
}

const isSame = (one: MallProductRow, other: MallProductRow): boolean => one.id === other.id;

/** Goods that are to join the library, and how the lists draw them. */
export function useCandidatePicks(choice: CandidatePicks) {
  const { lines, setLines, toggle } = useLivePicks({ ...choice, isSame });
  return {
    lines,
    setLines,
    list: {
      renews: false,
      extraData: lines,
      keyExtractor: ({ id }: MallProductRow) => String(id),
      renderItem: ({ item }: { item: MallProductRow }) => (
        <CandidateRow
          goods={item}
          checked={lines.some((line) => isSame(line, item))}
          changeChecked={() => toggle(item)}
        />
      ),
    },
  };
}
