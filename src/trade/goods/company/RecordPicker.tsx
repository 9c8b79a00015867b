import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { ListView } from '#/components/list/ListView';
import { Search, type SearchQuery } from '#/components/list/Search';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mayInBase } from '#/trade/goods/company/baseRights';

/** The limit for lists that are read in one request. */
export const WHOLE = Number.MAX_SAFE_INTEGER;

interface Props<Item> extends Pick<ScreenProps, 'navigation' | 'route'> {
  fetch: (query: SearchQuery) => Promise<readonly Item[]>;
  keyOf: (item: Item) => string | number;
  titleOf: (item: Item) => ReactNode;
  /** The second line of a row. */
  noteOf?: (item: Item) => ReactNode;
  isChosen: (item: Item) => boolean;
  /** Called when the user chooses another record. */
  onPick?: (item: Item) => void;
  /** False makes the list read-only. */
  editable?: boolean;
  /** Without a placeholder there is no search bar. */
  placeholder?: string;
  limit?: number;
  /** Milliseconds between the last keystroke and the search. */
  delay?: number;
  /** The form for a new record, and the right to create one. */
  form?: { route: RouteName; right: string };
  /** The current record, shown above the others. */
  pinned?: Item;
}

/** A list for choosing a record such as a brand or unit. A press on the current record keeps it. */
export function RecordPicker<Item>({ navigation, route, ...props }: Props<Item>) {
  const {
    fetch,
    keyOf,
    titleOf,
    noteOf,
    isChosen,
    onPick,
    editable = true,
    placeholder,
    form,
    pinned,
    ...paging
  } = props;
  useHeaderActions(
    navigation,
    form && mayInBase(form.right)
      ? [{ title: $t({ defaultMessage: '新增' }), onPress: () => navigate(form.route) }]
      : undefined,
  );

  const press = (item: Item) => {
    if (!isChosen(item)) onPick?.(item);
    closeScreen(navigation, route);
  };
  const draw = (item: Item) =>
    noteOf ? (
      <View style={styles.lines}>
        <Text size="h3" color="dark">
          {titleOf(item)}
        </Text>
        <Text size="h4" color="grey">
          {noteOf(item)}
        </Text>
      </View>
    ) : (
      titleOf(item)
    );
  const look = {
    ...paging,
    preFetch: true,
    keyExtractor: (item: Item) => String(keyOf(item)),
    ListHeaderComponent: pinned && <ChoiceRow chosen>{draw(pinned)}</ChoiceRow>,
    renderItem: ({ item }: { item: Item }) =>
      pinned && isChosen(item) ? null : (
        <ChoiceRow chosen={isChosen(item)} onPress={editable ? () => press(item) : undefined}>
          {draw(item)}
        </ChoiceRow>
      ),
  };

  if (placeholder) return <Search<Item> {...look} placeholder={placeholder} fetch={fetch} />;
  return (
    <Page>
      <ListView<Item> {...look} fetch={(query) => fetch({ ...query, keywords: '' })} />
    </Page>
  );
}

const styles = StyleSheet.create({ lines: { gap: whitespace_xs } });
