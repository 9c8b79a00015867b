import { ScrollView } from 'react-native';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { type StockDetail, stockFacts } from '#/screens/vio/goods-search/stockFacts';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params {
  res: StockDetail;
}

/** Shows the stock of a product in one storehouse, with its value and how long it lasts. */
function StorehouseStock({ route }: ScreenProps<Params>) {
  const { res } = route.params ?? {};
  const enableAssistUnit = useSession(({ setting }) => setting.enableAssistUnit);
  if (!res) return <NoData />;
  const { itemNum, branchNum, storehouseNum } = res.inventoryItem;
  const groups = stockFacts(res, enableAssistUnit);
  const openMonths = () => navigate('vio/goods-search/inventories', { itemNum, branchNum, storehouseNum });
  return (
    <Page>
      <ScrollView>
        {groups.map((facts, group) => (
          <List key={facts[0]?.[0]} style={{ marginBottom: whitespace }}>
            {facts.map(([label, value], index) => {
              // The row of last month opens the list of all months.
              const leadsOn = group === groups.length - 1 && index === 0;
              return (
                <ListItem
                  key={label}
                  title={label}
                  extra={value}
                  arrow={leadsOn}
                  onPress={leadsOn ? openMonths : undefined}
                />
              );
            })}
          </List>
        ))}
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-search/inventory',
  component: StorehouseStock,
  options: { title: $t({ defaultMessage: '库存明细' }) },
});
