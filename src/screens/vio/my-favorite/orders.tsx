import { useRef } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import type { ListViewRef } from '#/components/list/ListView';
import { DocumentList } from '#/documents/DocumentList';
import { openTemplate } from '#/screens/vio/my-favorite/template';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { deleteTemplate, type FocusTemplate, getTemplates } from '#/trade/goods/search/myFavoriteService';

/** Shows the user's templates of followed goods. */
function Templates({ navigation }: ScreenProps) {
  const list = useRef<ListViewRef<FocusTemplate>>(null);
  const { run: open } = useRequest(openTemplate, { onSuccess: () => navigate('vio/my-favorite/detail') });
  const { run: remove } = useRequest(deleteTemplate, { onSuccess: () => void list.current?.renew() });
  return (
    <DocumentList<FocusTemplate>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '请输入名称查询' }) }}
      limit={10_000}
      gap={0}
      fetch={({ keywords, page, limit }) => getTemplates(keywords, page, limit)}
      keyExtractor={({ itemFlagNum }) => String(itemFlagNum)}
      renderItem={({ itemFlagNum, itemFlagName }) => (
        <ListItem arrow title={itemFlagName} onPress={() => void open(itemFlagNum)} />
      )}
      swipe={({ itemFlagNum }) => [
        { text: $t({ defaultMessage: '删除' }), onPress: () => void remove({ itemFlagNum }) },
      ]}
      footer={
        <ConfirmFooter onPress={() => navigate('vio/my-favorite/add')}>
          {$t({ defaultMessage: '新增筛选模板' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/my-favorite/orders',
  component: Templates,
  options: { title: $t({ defaultMessage: '筛选模板' }) },
});
