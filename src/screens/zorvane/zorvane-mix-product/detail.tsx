import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { MallProductEditor } from '#/trade/mall/goods/MallProductEditor';
import { openProduct, type ProductDraft } from '#/trade/mall/goods/productDraft';
import { mixedProduct, newMixedProduct } from '#/trade/mall/goods/productKind';
import { pickPromotionGoods } from '#/trade/mall/goods/promotionGoods';
import { ADD_MIXED_GOODS, mixProductRead } from '#/trade/mall/goods/zorvaneMixProductService';
import type { ProductVariant } from '#/trade/mall/goods/zorvaneProduct';

export interface Params {
  /** The mixed goods; without an id new ones are made. */
  item: { id?: number };
}

async function loadProduct(id: number | undefined) {
  const [stored, templates] = await Promise.all([id ? mixProductRead(id) : newMixedProduct(), getExpressTemplate()]);
  return { templates, opened: openProduct(stored, templates) };
}

/** Chooses variants. Those of other mixed goods are disabled. */
async function pickVariants({ id, variants }: ProductDraft): Promise<ProductVariant[] | undefined> {
  const held = variants.map((each) => ({ ...each, variant_id: each.id!, variant: each.name }));
  const lines = await pickPromotionGoods({ value: held, mixDisabled: true, mixProductId: id });
  const known = new Map(variants.map((each) => [each.id, each]));
  return lines?.map((line) => known.get(line.variant_id) ?? { ...line, id: line.variant_id, name: line.variant ?? '' });
}

/** Edits mixed goods, which combine variants of others under one name. */
function MixedProduct({ route }: ScreenProps<Params>) {
  const { id } = route.params.item;
  return (
    <Loaded from={useLoad(() => loadProduct(id), [id])}>
      {(loaded) => (
        <MallProductEditor
          {...loaded}
          kind={mixedProduct}
          addVariants={{ text: $t({ defaultMessage: '选择商品' }), add: pickVariants }}
          mayEdit={!!id || may(ADD_MIXED_GOODS)}
          list="zorvane/zorvane-mix-product/goods"
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mix-product/detail',
  component: MixedProduct,
  options: { title: $t({ defaultMessage: '混合商品' }) },
});
