import { ListItem } from '#/components/list/ListItem';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type ZorvaneBranch, zorvaneBranchV2Page } from '#/trade/mall/store/zorvaneBranchService';

interface Props {
  navigation: ScreenNavigation;
  open: (store: ZorvaneBranch) => void;
  /** For a single store there is nothing to choose: it opens in the place of the list. */
  openOnly?: (store: ZorvaneBranch) => void;
}

/** The stores of the mall. */
export function MallStoreList({ navigation, open, openOnly }: Props) {
  const fetch = async ({ keywords, page, limit }: DocumentQuery, isRenewal?: true) => {
    const { result } = await zorvaneBranchV2Page({ page_number: page, page_size: limit, name: keywords });
    const stores = result?.content ?? [];
    const [first] = stores;
    if (first && result?.total_elements === 1 && !isRenewal && navigation.isFocused()) openOnly?.(first);
    return stores;
  };
  return (
    <DocumentList<ZorvaneBranch>
      navigation={navigation}
      fetch={fetch}
      keyExtractor={({ id }) => String(id)}
      gap={0}
      search={{ placeholder: $t({ defaultMessage: '输入名称查询' }) }}
      renderItem={(store) => (
        <ListItem
          arrow
          title={store.show_name ? `${store.name}(${store.show_name})` : store.name}
          onPress={() => open(store)}
        />
      )}
    />
  );
}
