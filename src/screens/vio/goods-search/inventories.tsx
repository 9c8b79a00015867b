import { ScrollView } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getItemOutAmount } from '#/trade/goods/search/goodsQueryService';

export interface Params {
  itemNum: number;
  branchNum: number;
  storehouseNum: number;
}

/** Shows the quantity of a product that has left a storehouse, by month. */
function OutByMonth({ route }: ScreenProps<Params>) {
  const { itemNum, branchNum, storehouseNum } = route.params ?? {};
  const months = useLoad(async () => {
    const found = await getItemOutAmount({ itemNum, branchNum, storehouseNum, queryLastMonth: false });
    if (!found) throw new Error($t({ defaultMessage: '未查询到库存记录, 请稍后再试' }));
    return Object.entries(found.monthQty ?? {});
  }, [itemNum, branchNum, storehouseNum]);
  return (
    <Page>
      <Loaded from={months} empty={<NoData />}>
        {(rows) => (
          <ScrollView>
            <List>
              {rows.map(([month, amount]) => (
                <ListItem key={month} title={$t({ defaultMessage: '{month}月出库量' }, { month })} extra={amount} />
              ))}
            </List>
          </ScrollView>
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-search/inventories',
  component: OutByMonth,
  options: { title: $t({ defaultMessage: '出库明细' }) },
});
