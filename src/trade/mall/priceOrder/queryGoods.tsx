import { pickFrom } from '#/components/picker/pickFrom';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import type { MallOption } from '#/services/mall/mall';
import { VariantRow } from '#/trade/mall/goods/VariantRow';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';

const { setQueryGoods, removeQueryGoods } = zorvaneProductPriceSlice.actions;

/** Lets the user choose goods by which a list of price orders is filtered. */
export const pickQueryGoods = async (value: readonly MallOption[]): Promise<MallOption[] | undefined> =>
  (await pickFrom<[MallOption[]]>('zorvane/zorvane-product-price/query-goods', { value }))?.[0];

/** Holds the choice of both screens of this picker, and draws variants in their lists. */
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
