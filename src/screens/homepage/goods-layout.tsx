import { ScrollView, StyleSheet } from 'react-native';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Page } from '#/components/page/Page';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { fieldGroupsOf, type GoodsListKey } from '#/services/goods/goodsFields';
import { fieldLabel, readLayout } from '#/services/goods/goodsLayouts';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

const lists = (): Partial<Record<GoodsListKey, string>> => ({
  replenishment: $t({ defaultMessage: '门店补货' }),
  goodsFiles: $t({ defaultMessage: '商品档案' }),
  adjustPrice: $t({ defaultMessage: '商品调价' }),
  purchaseOrder: $t({ defaultMessage: '采购订单' }),
  receiveOrder: $t({ defaultMessage: '收货单' }),
  wholesaleBook: $t({ defaultMessage: '批发订货' }),
  wholesaleOut: $t({ defaultMessage: '批发销售' }),
  innerOrder: $t({ defaultMessage: '内部申请单' }),
  transferOut: $t({ defaultMessage: '调拨出库' }),
  inventoryQuery: $t({ defaultMessage: '库存查询' }),
  supplierDelivery: $t({ defaultMessage: '供应商直送单' }),
});

/** Chooses the fields that each product list shows under the names. */
function GoodsLayout({ navigation }: ScreenProps) {
  const user = useSession((state) => state.user);
  // A distribution centre only answers internal applications.
  const shown = (Object.entries(lists()) as [GoodsListKey, string][]).filter(
    ([key]) => key !== 'innerOrder' || !user.branchRdc,
  );
  return (
    <Page>
      <ScrollView contentContainerStyle={styles.groups}>
        {shown.map(([key, title]) => (
          <Layout
            key={key}
            list={key}
            title={title}
            onPress={() => navigation.navigate('user/goods-layout-config', { title, key })}
          />
        ))}
      </ScrollView>
    </Page>
  );
}

function Layout({ list, title, onPress }: { list: GoodsListKey; title: string; onPress: () => void }) {
  const user = useSession((state) => state.user);
  const setting = useSession((state) => state.setting);
  const layout = useSession(({ preferences }) => preferences.goodsLayout[list]);
  const { inputs = [], qtyInputs = [], timeInputs = [] } = fieldGroupsOf(list, user);
  const spanned = [...inputs, ...qtyInputs, ...timeInputs];
  return (
    <List>
      <ListItem
        arrow
        title={
          <Text size="h3" color="dark" fontWeight="bold">
            {title}
          </Text>
        }
        onPress={onPress}
      />
      {[...readLayout(layout).keys()].map((field) => (
        <ListItem
          key={field}
          title={fieldLabel(field, setting)}
          extra={
            spanned.includes(field) ? (
              <Tag type="warning">{$t({ defaultMessage: '汇总' })}</Tag>
            ) : (
              <Tag type="primary">{$t({ defaultMessage: '档案' })}</Tag>
            )
          }
        />
      ))}
    </List>
  );
}

const styles = StyleSheet.create({ groups: { gap: whitespace, paddingBottom: whitespace_lg } });

export const StackScreen = defineScreen({
  name: 'homepage/goods-layout',
  component: GoodsLayout,
  options: { title: $t({ defaultMessage: '商品列表配置' }) },
});
