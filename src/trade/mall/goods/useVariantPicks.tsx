import { useLivePicks } from '#/components/picker/useLivePicks';
import {
  handleSelectGood,
  isDisabled,
  isSameVariant,
  type PickedGoods,
  type PickLimits,
} from '#/trade/mall/goods/promotionGoods';
import { VariantRow } from '#/trade/mall/goods/VariantRow';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';

/** The parameters of all screens of this choice. */
export interface VariantPicks extends PickLimits {
  value: readonly PickedGoods[];
  /** Called with the whole list when the screen opens, and after each change. */
  onChange: (lines: PickedGoods[]) => void;
}

/** Holds the picked variants, and draws variants in the lists. */
export function useVariantPicks({ value, onChange, ...limits }: VariantPicks) {
  const { lines, setLines, toggle } = useLivePicks({ value, onChange, isSame: isSameVariant });
  return {
    lines,
    /** The parameters for another screen of the same choice. */
    handOn: (): VariantPicks => ({ ...limits, value: lines, onChange: setLines }),
    list: {
      renews: false,
      extraData: lines,
      keyExtractor: ({ id }: ZorvaneVariant) => String(id),
      renderItem: ({ item }: { item: ZorvaneVariant }) => (
        <VariantRow
          goods={item}
          checked={lines.some(({ variant_id }) => variant_id === item.id)}
          changeChecked={() => toggle(handleSelectGood(item))}
          disable={isDisabled(item, limits)}
        />
      ),
    },
  };
}
