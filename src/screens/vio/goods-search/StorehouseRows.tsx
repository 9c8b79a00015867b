import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { storehouseText } from '#/screens/vio/goods-search/stockFacts';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import {
  getItemAllInventories,
  getItemOutAmount,
  type QueriedGoods,
  type StorehouseStock,
} from '#/trade/goods/search/goodsQueryService';

/** Shows the stock of a product in each storehouse of the branch. A press shows its value and how long it lasts. */
export function StorehouseRows({ goods }: { goods: QueriedGoods }) {
  const { itemNum } = goods;
  const branchNum = useSession(({ user }) => user.branchNum);
  const enableAssistUnit = useSession(({ setting }) => setting.enableAssistUnit);
  // Another scan renews the total, to which the storehouses must add up.
  const storehouses = useLoad(
    () => getItemAllInventories({ itemNum, branchNum }),
    [itemNum, branchNum, goods.itemInventoryQty],
  );
  const { run: open } = useRequest(
    async (stock: StorehouseStock) => {
      const { storehouseNum } = stock;
      const outAmount = await getItemOutAmount({ itemNum, branchNum, storehouseNum, queryLastMonth: true });
      const { itemInventoryQty, itemInventoryMoney } = stock;
      return { inventoryItem: stock, outAmount, inventory: { ...goods, itemInventoryQty, itemInventoryMoney } };
    },
    { onSuccess: (res) => navigate('vio/goods-search/inventory', { res }) },
  );
  return (
    <Loaded from={storehouses}>
      {(rows) =>
        rows.map((stock) => (
          <ListItem
            key={stock.storehouseNum}
            arrow
            title={stock.storehouseName}
            extra={storehouseText(stock, goods, enableAssistUnit)}
            onPress={() => void open(stock)}
          />
        ))
      }
    </Loaded>
  );
}
