import { ListItem } from '#/components/list/ListItem';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import type { OpenScreen } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface StoreListProps<Store> {
  navigation: ScreenNavigation;
  open: (store: Store, go: OpenScreen) => void;
  /** Opens a single store at once, in place of the list. */
  skipsOnly?: boolean;
}

interface Props<Store> extends StoreListProps<Store> {
  /** Finds one page of stores, and tells whether there is only one store. */
  find: (query: DocumentQuery) => Promise<{ stores: readonly Store[]; isOnly: boolean }>;
  /** Returns the title of a store; its name unless given. */
  titleOf?: (store: Store) => string;
}

/** Chooses a store. */
export function StoreList<Store extends { id: number; name: string }>({
  navigation,
  open,
  skipsOnly,
  find,
  titleOf = ({ name }) => name,
}: Props<Store>) {
  const fetch = async (query: DocumentQuery, isRenewal?: true) => {
    const { stores, isOnly } = await find(query);
    const [first] = stores;
    if (skipsOnly && first && isOnly && !isRenewal && navigation.isFocused()) open(first, navigation.replace);
    return stores;
  };
  return (
    <DocumentList<Store>
      navigation={navigation}
      fetch={fetch}
      keyExtractor={({ id }) => String(id)}
      gap={0}
      search={{ placeholder: $t({ defaultMessage: '输入名称查询' }) }}
      renderItem={(store) => <ListItem arrow title={titleOf(store)} onPress={() => open(store, navigation.navigate)} />}
    />
  );
}
