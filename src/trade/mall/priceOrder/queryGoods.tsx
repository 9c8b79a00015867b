import { pickFrom } from '#/components/picker/pickFrom';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import type { MallOption } from '#/services/mall/mall';
import { VariantRow } from '#/trade/mall/goods/VariantRow';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';

const { setQueryGoods, removeQueryGoods } = zorvaneProductPriceSlice.actions;

/** Goods that a list of price orders is narrowed to. */
export const pickQueryGoods = async (value: readonly MallOption[]): Promise<MallOption[] | undefined> =>
  (await pickFrom<[MallOption[]]>('zorvane/zorvane-product-price/query-goods', { value }))?.[0];

/** The choice that both screens of this picker work on, and how their lists draw a variant. */
export function useQueryGoods() {
  const draft = draftOf(zorvaneProductPriceSlice);
  const chosen = useDocumentState(draft, ({ queryGoods }) => queryGoods);
  const toggle = ({ id, variant = '', product }: ZorvaneVariant) => {
    const option = { value: id, label: `${variant}/${product.name}` };
    draft.dispatch(chosen.some(({ value }) => value === id) ? removeQueryGoods(option) : setQueryGoods(option));
  };
  return {
    chosen,
    list: {
      renews: false,
      extraData: chosen,
      keyExtractor: ({ id }: ZorvaneVariant) => String(id),
      renderItem: ({ item }: { item: ZorvaneVariant }) => (
        <VariantRow
          goods={item}
          checked={chosen.some(({ value }) => value === item.id)}
          changeChecked={() => toggle(item)}
        />
      ),
    },
  };
}
