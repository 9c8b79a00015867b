import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useFilter } from '#/components/hooks/useFilter';
import { useRefresh } from '#/components/hooks/useRefresh';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import type { PageQuery } from '#/components/list/usePages';
import { Money } from '#/components/money/Money';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import type { AuthoritySpec } from '#/services/rules/authority';

export interface DocumentQuery<Filter> extends PageQuery {
  /** The typed number. */
  keywords: string;
  filter: Filter;
}

interface Total<Row> {
  title: string;
  /** The first row of a page carries the money of the whole query. */
  of: (row: Row) => number | undefined;
  authority?: AuthoritySpec;
}

interface Props<Row, Filter extends object> {
  navigation: ScreenNavigation;
  placeholder: string;
  filter: Omit<Parameters<typeof useFilter<Filter>>[0], 'onChange'>;
  fetch: (query: DocumentQuery<Filter>) => Promise<readonly Row[]>;
  keyExtractor: (row: Row) => string;
  renderItem: (row: Row) => ReactNode;
  total?: Total<Row>;
  /** Stands at the foot, such as the way to a new document. */
  footer?: ReactNode;
}

/** Saved documents of one kind, searched by number and narrowed by a filter. */
export function DocumentList<Row, Filter extends object>({
  navigation,
  placeholder,
  filter: filterOptions,
  fetch,
  keyExtractor,
  renderItem,
  total,
  footer,
}: Props<Row, Filter>) {
  const list = useRef<ListViewRef<Row>>(null);
  const [keywords, setKeywords] = useState('');
  const search = useDebounce(setKeywords, 300);
  const filter = useFilter(filterOptions);
  const [money, setMoney] = useState(0);
  const latest = useRef(0);

  const load = async (query: PageQuery): Promise<readonly Row[]> => {
    if (query.page === 1) latest.current += 1;
    const number = latest.current;
    const rows = await fetch({ ...query, keywords, filter: filter.state });
    // An answer that a newer question has overtaken says nothing about the rows that are shown.
    if (total && query.page === 1 && number === latest.current) setMoney((rows[0] && total.of(rows[0])) || 0);
    return rows;
  };
  const reload = () => void list.current?.fetch();
  useEffect(reload, [keywords, filter.state]);
  useRefresh(navigation, reload);

  return (
    <Page>
      <SearchBar placeholder={placeholder} onChange={search} right={<SearchBarFilter onPress={filter.toggleModal} />} />
      {total && (
        <View style={styles.total}>
          <Text size="h3" color="dark">
            {total.title}
          </Text>
          <Money size="sm" price={money} authority={total.authority} />
        </View>
      )}
      <ListView
        ref={list}
        transparent
        fetch={load}
        keyExtractor={keyExtractor}
        renderItem={({ item }) => renderItem(item)}
      />
      {footer}
      {filter.modal}
    </Page>
  );
}

const styles = StyleSheet.create({
  total: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: '#fff',
  },
});
