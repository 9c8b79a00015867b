import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { Search } from '#/components/list/Search';
import { Modal } from '#/components/overlay/Modal';
import { TemplateFacts } from '#/screens/setting-center/goods-template/TemplateFacts';
import { getItemFlagDetail, getItemFlags, type ItemFlag } from '#/services/goods/goodsService';
import { paging } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Shows the templates that tell shops which goods are new. */
function Templates({ navigation }: ScreenProps) {
  const { run: open } = useRequest(getItemFlagDetail, {
    onSuccess: (order) => {
      if (order) navigation.navigate('setting-center/goods-template/order', { order });
      else Modal.error($t({ defaultMessage: '未查询到相关模板' }));
    },
  });
  return (
    <Search<ItemFlag>
      preFetch
      placeholder={$t({ defaultMessage: '输入模板名称查询' })}
      delay={800}
      limit={10}
      fetch={({ page, limit, keywords }) => getItemFlags({ ...paging(page, limit), var: keywords, type: '新品模板' })}
      keyExtractor={({ itemFlagNum }) => String(itemFlagNum)}
      renderItem={({ item }) => (
        <ListItem arrow onPress={() => void open(item.itemFlagNum)}>
          <TemplateFacts {...item} />
        </ListItem>
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/goods-template/orders',
  component: Templates,
  options: { title: $t({ defaultMessage: '新品模板查询' }) },
});
