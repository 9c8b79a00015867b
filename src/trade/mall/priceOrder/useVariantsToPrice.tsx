import { Touchable } from '#/components/button/Touchable';
import { GoodsView } from '#/components/goods/GoodsView';
import { Check } from '#/components/input/Check';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { beginLine } from '#/trade/mall/priceOrder/priceOrder';

/** Finds variants for the lists of the unfinished order, and draws them. A press opens the line of a variant. */
export function useVariantsToPrice() {
  const { branches, details } = useDocumentState(draftOf(zorvaneProductPriceSlice), (state) => state.order);
  const [only, another] = branches;
  const shop = only && !another ? only.value : null;
  const lineOf = ({ id }: ZorvaneVariant) => details.find(({ variant_id }) => variant_id === id);
  return {
    count: details.length,
    /** For a single shop its own prices are read, as the old ones of the lines. */
    asks: { enable: true, variant_branch_hidden: shop !== null, branch_id: shop },
    list: {
      renews: false,
      extraData: details,
      keyExtractor: ({ id }: ZorvaneVariant) => String(id),
      renderItem({ item }: { item: ZorvaneVariant }) {
        const { product, variant, weight, image } = item;
        const line = lineOf(item);
        return (
          <Touchable
            disabled={!product.id}
            onPress={() =>
              navigate('zorvane/zorvane-product-price/detail-price', { item: line ?? beginLine(branches, item) })
            }
          >
            <GoodsView
              itemName={product.name}
              url={image?.url || product.images?.[0]?.url}
              itemSpec={`${variant ?? ''}/${round(weight ?? 0, 3)}kg`}
              extra={
                product.description ? [$t({ defaultMessage: '商品描述：{text}' }, { text: product.description })] : []
              }
            >
              {line && <Check checked size="sm" aria-label={$t({ defaultMessage: '已加入' })} />}
            </GoodsView>
          </Touchable>
        );
      },
    },
  };
}
