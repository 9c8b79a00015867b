import { useRef } from 'react';
import { ScrollView } from 'react-native';
import { FormFields } from '#/components/form/FormFields';
import { SwipeRow } from '#/components/list/SwipeRow';
import { CollapseCard } from '#/components/page/CollapseCard';
import { NoData } from '#/components/page/NoData';
import { $t } from '#/services/text/intl';
import type { ProductDraft } from '#/trade/mall/goods/productDraft';
import { variantRows } from '#/trade/mall/goods/productRows';
import type { ProductVariant } from '#/trade/mall/goods/zorvaneProduct';
import type { CatalogueMode } from '#/trade/mall/goods/zorvaneProductService';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';

interface Props {
  product: ProductDraft;
  onChange: (change: (variants: ProductVariant[]) => ProductVariant[]) => void;
  /** Absent for mixed goods, whose variants belong to other goods. */
  mode?: CatalogueMode;
  locked: boolean;
}

/** A card for each variant. A new one is scrolled into view. */
export function ProductVariants(props: Props) {
  const { variants } = props.product;
  const view = useRef<ScrollView>(null);
  const shown = useRef({ count: variants.length, height: 0 });
  const follow = (_: number, height: number) => {
    if (variants.length > shown.current.count) view.current?.scrollTo({ y: shown.current.height });
    shown.current = { count: variants.length, height: variants.length && height };
  };
  return (
    <ScrollView ref={view} keyboardShouldPersistTaps="handled" onContentSizeChange={follow}>
      {variants.length === 0 && <NoData text={$t({ defaultMessage: '还没有规格' })} />}
      {variants.map((variant) => (
        <VariantCard key={variant.id} {...props} variant={variant} />
      ))}
    </ScrollView>
  );
}

const titleOf = ({ product_name, name }: ProductVariant): string =>
  [product_name, name].filter(Boolean).join(' ') || $t({ defaultMessage: '新规格' });

/** A swipe removes the variant, where variants are removed in the mall. */
function VariantCard({ product, onChange, mode, locked, variant }: Props & { variant: ProductVariant }) {
  const change = (update: (held: ProductVariant) => ProductVariant) =>
    onChange((held) => held.map((each) => (each.id === variant.id ? update(each) : each)));
  const remove = () => onChange((held) => held.filter(({ id }) => id !== variant.id));
  const isShown = locked || !mode;
  const slot = (
    <SingleMedia
      value={variant.image}
      locked={isShown}
      onChange={(update) => change((held) => ({ ...held, image: update(held.image) }))}
    />
  );
  const picture =
    isShown && !variant.image?.url ? [] : [{ title: $t({ defaultMessage: '图片' }), rows: [], below: slot }];
  return (
    <SwipeRow onRemove={!locked && (!mode || mode.oldProduct) ? remove : undefined}>
      <CollapseCard title={titleOf(variant)}>
        <FormFields
          draft={variant}
          onChange={change}
          groups={[variantRows(variant, product.param, mode), ...picture]}
          readOnly={isShown}
        />
      </CollapseCard>
    </SwipeRow>
  );
}
