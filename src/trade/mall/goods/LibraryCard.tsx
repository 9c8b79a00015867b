import { Button } from '#/components/button/Button';
import { navigate } from '#/services/navigation/rootNavigation';
import { zorAuthUser } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';
import { ProductCard } from '#/trade/mall/goods/ProductCard';
import type { ProductRow } from '#/trade/mall/goods/zorvaneProduct';
import type { CatalogueMode } from '#/trade/mall/goods/zorvaneProductService';

interface Props {
  goods: ProductRow;
  /** Absent while it isn't known; the editor asks for it then. */
  mode?: CatalogueMode;
}

/** Goods of the library in a list, with the way to the shops that don't sell them yet. */
export const LibraryCard = ({ goods, mode }: Props) => (
  <ProductCard
    goods={goods}
    onPress={() =>
      navigate('zorvane/zorvane-goods-manage2/detail', {
        item: goods,
        ...mode,
        enable: () => navigate('zorvane/zorvane-goods-manage2/total-inventory', { item: goods }),
      })
    }
  >
    {!goods.stop_sale && zorAuthUser('Tamblo零售APP-商城商品库-编辑') && (
      <Button
        size="xs"
        type="primary"
        onPress={() => navigate('zorvane/zorvane-goods-manage2/branch-select', { productItem: goods })}
      >
        {$t({ defaultMessage: '上架' })}
      </Button>
    )}
  </ProductCard>
);
