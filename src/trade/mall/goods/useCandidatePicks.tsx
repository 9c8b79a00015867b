import { useLivePicks } from '#/components/picker/useLivePicks';
import { CandidateRow } from '#/trade/mall/goods/CandidateRow';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

/** The parameters of both screens of this choice. */
export interface CandidatePicks {
  value: readonly MallProductRow[];
  /** Called with the whole list when the screen opens, and after each change. */
  onChange: (picked: MallProductRow[]) => void;
}

const isSame = (one: MallProductRow, other: MallProductRow): boolean => one.id === other.id;

/** Holds the goods that are picked for the library, and draws them in the lists. */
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
