import { Button } from '#/components/button/Button';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { ProductCard } from '#/trade/mall/goods/ProductCard';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { EDIT_GOODS } from '#/trade/mall/goods/zorvaneProductService';

interface Props {
  goods: MallProductRow;
  onPress: () => void;
}

/** Goods in a list, with the way to the shops that don't sell them yet. */
export const ShelvableCard = ({ goods, onPress }: Props) => (
  <ProductCard goods={goods} onPress={onPress}>
    {!goods.stop_sale && may(EDIT_GOODS) && (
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
