import { useLivePicks } from '#/components/picker/useLivePicks';
import { CandidateRow } from '#/trade/mall/goods/CandidateRow';
import type { ProductRow } from '#/trade/mall/goods/zorvaneProduct';

/** What both screens of one choice are opened with. */
export interface CandidatePicks {
  value: readonly ProductRow[];
  /** Gets the whole list as the screen opens, and after each change. */
  onChange: (picked: ProductRow[]) => void;
}

const isSame = (one: ProductRow, other: ProductRow): boolean => one.id === other.id;

/** Goods that are to join the library, and how the lists draw them. */
export function useCandidatePicks(choice: CandidatePicks) {
  const { lines, setLines, toggle } = useLivePicks({ ...choice, isSame });
  return {
    lines,
    setLines,
    list: {
      renews: false,
      extraData: lines,
      keyExtractor: ({ id }: ProductRow) => String(id),
      renderItem: ({ item }: { item: ProductRow }) => (
        <CandidateRow
          goods={item}
          checked={lines.some((line) => isSame(line, item))}
          changeChecked={() => toggle(item)}
        />
      ),
    },
  };
}
