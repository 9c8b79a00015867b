import { ScrollView, StyleSheet, View } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Toast } from '#/components/overlay/Toast';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import { InfoCard } from '#/documents/InfoCard';
import { useUnsureSaves } from '#/documents/unsureSaves';
import { goodsAnswer } from '#/screens/vio/goods-search/goodsAnswer';
import { PromotionCard } from '#/screens/vio/goods-search/PromotionCard';
import { StorehouseRows } from '#/screens/vio/goods-search/StorehouseRows';
import { useOpenGoods } from '#/screens/vio/goods-search/useOpenGoods';
import { useQueriedGoods } from '#/screens/vio/goods-search/useQueriedGoods';
import { getKitParentItems } from '#/services/goods/goodsInfoService';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getAvgInPrice, getPromotions, type QueriedGoods, toggleSale } from '#/trade/goods/search/goodsQueryService';

export interface Params {
  itemNum: number;
}

/** Shows the price, the stock, the barcode and further data of a product. */
function GoodsAnswer({ navigation, route }: ScreenProps<Params>) {
  const { itemNum } = route.params ?? {};
  const goods = useQueriedGoods(itemNum);
  // A scanned product replaces this one, so that many can be looked up in a row.
  const { scan } = useOpenGoods((next) => navigation.setParams({ itemNum: next }));
  return (
    <Page>
      <Scanner onSuccess={scan} />
      <Loaded from={goods} empty={<NoData />}>
        {(item) => (
          <ScrollView key={itemNum} contentContainerStyle={styles.page}>
            <Answer goods={item} reload={goods.reload} />
          </ScrollView>
        )}
      </Loaded>
    </Page>
  );
}

interface AnswerProps {
  goods: QueriedGoods;
  reload: () => Promise<void>;
}

function Answer({ goods, reload }: AnswerProps) {
  const { itemNum } = goods;
  const user = useSession((state) => state.user);
  const { branchNum, branchs } = user;
  const maySeeStock = may('库存查询');
  const maySeeCost = may('商品档案进货价格查看');
  const { data: averagePrice } = useLoad(
    async () => (maySeeCost ? getAvgInPrice({ itemNum, branchNum }) : undefined),
    [itemNum, branchNum, maySeeCost],
  );
  const promotions = useLoad(() => getPromotions({ itemNum, branchNum }), [itemNum, branchNum]);
  const kits = useLoad(() => getKitParentItems(itemNum), [itemNum]);

  const { run: halt } = useRequest((halts: boolean) => toggleSale(itemNum, halts), {
    onSuccess() {
      Toast.success($t({ defaultMessage: '操作成功' }));
      void reload();
    },
  });
  useUnsureSaves(() => void reload());

  const { main, groups } = goodsAnswer(goods, averagePrice);
  return (
    <>
      <Card style={styles.block}>
        <GoodsItem
          itemName={goods.itemName}
          itemSpec={goods.itemSpec}
          posImageDTOS={goods.posImageDTOS}
          numberOfLines={3}
        />
        <View style={styles.figures}>
          {main.map(([label, value]) => (
            <View key={label} style={styles.figure}>
              <Text size="h4" color="grey">
                {label}
              </Text>
              <Text size={scaleFont(40)} color="primary" fontWeight="bold" selectable>
                {value}
              </Text>
            </View>
          ))}
        </View>
      </Card>
      {maySeeStock && (
        <List renderHeader={$t({ defaultMessage: '库存' })} style={styles.block}>
          <StorehouseRows goods={goods} />
          <ListItem
            arrow
            title={$t({ defaultMessage: '各门店库存' })}
            onPress={() => navigate('vio/goods-search/branch-inventory', { branches: branchs, item: goods })}
          />
        </List>
      )}
      <Loaded from={promotions}>
        {(running) =>
          running.map((promotion) => (
            <PromotionCard key={promotion.policyFid} promotion={promotion} grade={goods.posItemGrades?.[0]} />
          ))
        }
      </Loaded>
      {groups.map((group) => (
        <InfoCard key={group.title} {...group} />
      ))}
      {/* While they are loading, their cover would hide the price. */}
      {!kits.isLoading && (
        <Loaded from={kits}>
          {(holding) =>
            holding.length > 0 && (
              <InfoCard
                title={$t({ defaultMessage: '所属组合商品' })}
                facts={holding.map(({ itemCode, itemName }) => [itemCode, itemName])}
              />
            )
          }
        </Loaded>
      )}
      <List>
        <ListItem
          arrow
          title={$t({ defaultMessage: '供应商' })}
          onPress={() => navigate('vio/goods-search/suppliers', { item: goods })}
        />
        <SwitchItem
          title={$t({ defaultMessage: '本店停售' })}
          value={!!goods.itemSaleCeaseFlag}
          onValueChange={(halts) => void halt(halts)}
        />
      </List>
    </>
  );
}

const styles = StyleSheet.create({
  page: { paddingBottom: whitespace * 4 },
  block: { marginBottom: whitespace },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace, marginTop: whitespace },
  figure: { flexGrow: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-search/detail',
  component: GoodsAnswer,
  options: { title: $t({ defaultMessage: '商品详情' }), headerRight: () => <CameraScanner /> },
});
