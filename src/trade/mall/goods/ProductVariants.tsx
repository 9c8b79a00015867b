import type { ReactNode } from 'react';
import { FormFields } from '#/components/form/FormFields';
import { SwipeRow } from '#/components/list/SwipeRow';
import { CollapseCard } from '#/components/page/CollapseCard';
import { $t } from '#/services/text/intl';
import type { ProductDraft } from '#/trade/mall/goods/productDraft';
import { variantRows } from '#/trade/mall/goods/productRows';
import type { ProductVariant } from '#/trade/mall/goods/zorvaneProduct';
import type { CatalogueMode } from '#/trade/mall/goods/zorvaneProductService';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';

interface Props {
  product: ProductDraft;
  onChange: (change: (variants: ProductVariant[]) => ProductVariant[]) => void;
  /** Mixed goods have none: their variants belong to others. */
  mode?: CatalogueMode;
  locked: boolean;
}

const titleOf = ({ product_name, name }: ProductVariant): string =>
  [product_name, name].filter(Boolean).join(' ') || $t({ defaultMessage: '新规格' });

/** A card for each variant. A swipe takes it away, where that is done in the mall. */
export function ProductVariants({ product, onChange, mode, locked }: Props): ReactNode {
  return product.variants.map((variant) => {
    const change = (update: (held: ProductVariant) => ProductVariant) =>
      onChange((held) => held.map((each) => (each.id === variant.id ? update(each) : each)));
    const remove = {
      text: $t({ defaultMessage: '删除' }),
      onPress: () => onChange((held) => held.filter(({ id }) => id !== variant.id)),
    };
    return (
      <SwipeRow key={variant.id} actions={!locked && (!mode || mode.oldProduct) ? [remove] : []}>
        <CollapseCard title={titleOf(variant)}>
          <FormFields
            draft={variant}
            onChange={change}
            groups={[variantRows(variant, product.param, mode)]}
            readOnly={locked || !mode}
          />
          <SingleMedia
            value={variant.image}
            locked={locked || !mode}
            onChange={(update) => change((held) => ({ ...held, image: update(held.image) }))}
          />
        </CollapseCard>
      </SwipeRow>
    );
  });
}
