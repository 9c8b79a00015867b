import { navigate } from '#/services/navigation/rootNavigation';
import { ShelvableCard } from '#/trade/mall/goods/ShelvableCard';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import type { CatalogueMode } from '#/trade/mall/goods/zorvaneProductService';

interface Props {
  goods: MallProductRow;
  /** Absent while it is unknown; the editor reads it then. */
  mode?: CatalogueMode;
}

/** Goods of the library in a list, with the way to their editor. */
export const LibraryCard = ({ goods, mode }: Props) => (
  <ShelvableCard
    goods={goods}
    onPress={() =>
      navigate('zorvane/zorvane-goods-manage2/detail', {
        item: goods,
        ...mode,
        enable: () => navigate('zorvane/zorvane-goods-manage2/total-inventory', { item: goods }),
      })
    }
  />
);
