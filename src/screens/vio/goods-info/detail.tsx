import { ScrollView } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { ListItem } from '#/components/list/ListItem';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Authorized } from '#/components/session/Authorized';
import { Lock } from '#/components/session/Lock';
import { InfoCard } from '#/documents/InfoCard';
import { GoodsActions } from '#/screens/vio/goods-info/GoodsActions';
import { goodsRecordFacts } from '#/screens/vio/goods-info/goodsFacts';
import type { KitParent, PosItemParam } from '#/services/goods/goodsInfo';
import type { ManagementTemplate } from '#/services/goods/goodsService';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { APPLICATION_LOCK } from '#/trade/goods/application/application';
import type { ShownGoods } from '#/trade/goods/record/goodsDraft';

export interface Params {
  item: ShownGoods;
  /** The combined goods that contain this product. */
  kitItems?: KitParent[];
  itemExtends?: PosItemParam[];
  /** The ranges that a copy of the goods begins with. */
  templates?: ManagementTemplate[];
  noEdit?: boolean;
  /** "applyGoods" shows the goods of an application. */
  from?: string;
  /** The number of that application, which stays locked while the goods are shown. */
  applyPositemFid?: string;
}

/** Shows the master record of a product. */
function GoodsDetail({ route }: ScreenProps<Params>) {
  const { item, kitItems = [], itemExtends, applyPositemFid } = route.params ?? {};
  if (!item) return <NoData />;
  const { itemBars = [] } = item;
  return (
    <Page>
      {applyPositemFid ? <Lock id={applyPositemFid} type={APPLICATION_LOCK} /> : null}
      <ScrollView>
        <Card>
          <GoodsItem
            itemName={item.itemName}
            itemSpec={item.itemSpec}
            posImageDTOS={item.posImageDTOS}
            numberOfLines={3}
          />
        </Card>
        {goodsRecordFacts(item, itemExtends).map((group) => (
          <InfoCard key={group.title} {...group} />
        ))}
        {itemBars.length > 1 && (
          <ListItem
            arrow
            title={$t({ defaultMessage: '一品多码' })}
            extra={String(itemBars.length - 1)}
            onPress={() => navigate('vio/goods-info/select-code-detail', { item })}
          />
        )}
        {kitItems.length > 0 && (
          <InfoCard
            title={$t({ defaultMessage: '所属组合商品' })}
            facts={kitItems.map(({ itemCode, itemName }) => [itemCode, itemName])}
          />
        )}
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/detail',
  component: GoodsDetail,
  options({ navigation, route }) {
    const { item, templates, noEdit, from } = route.params ?? {};
    if (from === 'applyGoods') return { title: $t({ defaultMessage: '详情' }) };
    return {
      title: $t({ defaultMessage: '商品明细' }),
      headerRight:
        noEdit || !item
          ? undefined
          : () => (
              <Authorized authority="商品档案编辑">
                <GoodsActions navigation={navigation} goods={item} templates={templates} />
              </Authorized>
            ),
    };
  },
});
