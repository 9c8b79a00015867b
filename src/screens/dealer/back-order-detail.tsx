import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { LineView } from '#/screens/dealer/LineView';
import { goodsToday } from '#/services/goods/goodsToday';
import { showLotNumber } from '#/services/goods/isLotItem';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { searchClaimItems } from '#/trade/wholesale/claim/dealerItemService';
import { ProductionDate } from '#/trade/wholesale/ProductionDate';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  item: WholesaleLine;
  order: WholesaleReturnOrder;
}

const goodsOf = (line: WholesaleLine, { branchNum, clientFid, storehouseNum }: WholesaleReturnOrder) =>
  goodsToday(
    searchClaimItems,
    line,
    { branchNum, clientFid, storehouseNum },
    $t({ defaultMessage: '查询商品异常，请稍后再试' }),
  );

function ReturnLine({ navigation, route }: ScreenProps<Params>) {
  const { item, order } = route.params;
  const found = useLoad(() => goodsOf(item, order), [item, order]);
  return (
    <Loaded from={found}>
      {(goods) => (
        <LineView
          item={item}
          goods={goods}
          quantityTitle={$t({ defaultMessage: '退货数量' })}
          priceTitle={$t({ defaultMessage: '退货单价' })}
          onClose={() => navigation.goBack()}
        >
          {showLotNumber(goods.itemCostMode) && (
            <ListItem title={$t({ defaultMessage: '批次号' })} extra={item.itemLotNumber} />
          )}
          {!!item.itemProductDate && <ProductionDate value={item.itemProductDate} />}
        </LineView>
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/back-order-detail',
  component: ReturnLine,
  options: { title: $t({ defaultMessage: '商品搜索' }) },
});
