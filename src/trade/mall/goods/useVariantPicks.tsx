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

/** What the screens of one choice of variants are opened with. */
export interface VariantPicks extends PickLimits {
  value: readonly PickedGoods[];
  /** Gets the whole list as the screen opens, and after each change. */
  onChange: (lines: PickedGoods[]) => void;
}

/** The choice, and how a variant is drawn in its lists. */
export function useVariantPicks({ value, onChange, ...limits }: VariantPicks) {
  const { lines, setLines, toggle } = useLivePicks({ value, onChange, isSame: isSameVariant });
  return {
    lines,
    /** Opens another screen of the same choice. */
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
