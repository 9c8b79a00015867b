import { GoodsItem } from '#/components/goods/GoodsItem';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { TemplateFacts } from '#/screens/setting-center/goods-template/TemplateFacts';
import { getItemDetail } from '#/services/goods/goodsInfoService';
import type { ItemFlag } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The template with its goods. */
  order: ItemFlag;
}

/** Shows one template of new goods. */
function Template({ navigation, route }: ScreenProps<Params>) {
  const { order } = route.params;
  const { run: open } = useRequest((itemNum: number) => getItemDetail(itemNum), {
    onSuccess: (item) => {
      if (item) navigation.navigate('vio/goods-info/detail', { item, noEdit: true });
      else Modal.error($t({ defaultMessage: '未查询到相关商品' }));
    },
  });
  return (
    <Page>
      <VirtualList
        data={order.itemFlagDetails ?? []}
        keyExtractor={({ itemNum }) => String(itemNum)}
        ListHeaderComponent={
          <Card style={{ marginBottom: whitespace }}>
            <TemplateFacts {...order} />
          </Card>
        }
        renderItem={({ item: { itemNum, posItem } }) => (
          <ListItem onPress={() => void open(itemNum)}>
            <GoodsItem
              itemName={posItem.itemName}
              posImageDTOS={posItem.posImages}
              itemSpec={
                <>
                  <Text size="sm" color="grey">
                    {$t({ defaultMessage: '商品代码：{code}' }, { code: posItem.itemCode })}
                  </Text>
                  <Text size="sm" color="grey">
                    {$t({ defaultMessage: '商品条码：{code}' }, { code: posItem.itemBarcode ?? '' })}
                  </Text>
                </>
              }
            />
          </ListItem>
        )}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/goods-template/order',
  component: Template,
  options: { title: $t({ defaultMessage: '新品模板查询' }) },
});
