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

/** The limit of lists that come in one reply. */
export const WHOLE = Number.MAX_SAFE_INTEGER;

interface Props<Item> extends Pick<ScreenProps, 'navigation' | 'route'> {
  fetch: (query: SearchQuery) => Promise<readonly Item[]>;
  keyOf: (item: Item) => string | number;
  titleOf: (item: Item) => ReactNode;
  /** A second line. */
  noteOf?: (item: Item) => ReactNode;
  isChosen: (item: Item) => boolean;
  /** Receives another record than the present one. */
  onPick?: (item: Item) => void;
  /** False only shows the records. */
  editable?: boolean;
  /** Without it there is no search bar. */
  placeholder?: string;
  limit?: number;
  /** Milliseconds between the last keystroke and the search. */
  delay?: number;
  /** The form of a new record, and the right to make one. */
  form?: { route: RouteName; right: string };
  /** The present record, which then stands above the others. */
  pinned?: Item;
}

/** Chooses one of the records that goods are filed under by a tap. A tap on the present one keeps it. */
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
