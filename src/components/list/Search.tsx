import { type ReactNode, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLastKnown } from '#/components/hooks/useLastKnown';
import { ListView, type ListViewProps, type ListViewRef } from '#/components/list/ListView';
import type { PageQuery } from '#/components/list/loadedPages';
import { SearchBar } from '#/components/list/SearchBar';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

export interface SearchQuery extends PageQuery {
  keywords: string;
}

interface Props<Item> extends Omit<ListViewProps<Item>, 'ref' | 'fetch' | 'filter'> {
  /** Loads one page of the results. */
  fetch: (query: SearchQuery) => Promise<readonly Item[] | undefined>;
  /** Filters the loaded records on the device. Typing then sends no request. */
  filter?: (item: Item, keywords: string) => boolean;
  /** Hides results that can't be chosen, such as goods that are already in the document. */
  hides?: (item: Item) => boolean;
  placeholder?: string;
  /** The initial search text. */
  defaultValue?: string;
  /** Drawn at the right end of the search bar. */
  right?: ReactNode;
  /** Says what the search covers, if not everything. */
  note?: string;
  footer?: ReactNode;
  autoFocus?: boolean;
  selectTextOnFocus?: boolean;
  searchBarStyle?: StyleProp<ViewStyle>;
  /** Searches for everything when the page opens. */
  preSearch?: boolean;
  listRef?: Ref<ListViewRef<Item>>;
  noFetchWhenNoKeywords?: boolean;
  /** Milliseconds between the last keystroke and the search. */
  delay?: number;
}

/** A search page: a search bar above the list of results. */
export function Search<Item>({
  fetch,
  filter,
  hides,
  placeholder = $t({ defaultMessage: '搜索' }),
  defaultValue,
  right,
  note,
  footer,
  autoFocus = false,
  selectTextOnFocus,
  searchBarStyle,
  preSearch = false,
  listRef,
  noFetchWhenNoKeywords,
  delay = 1000,
  disabled,
  extraData,
  ...rest
}: Props<Item>) {
  const list = useRef<ListViewRef<Item>>(null);
  const [typed, setTyped] = useState(defaultValue || undefined);
  const keywords = typed ?? '';
  // The last results may stay without keywords, so further pages use the last keywords.
  const lastKeywords = useLastKnown(keywords || undefined) ?? '';
  const search = useDebounce(setTyped, delay);
  const isIdle = noFetchWhenNoKeywords && !lastKeywords && !rest.data?.length;

  useImperativeHandle(listRef, () => list.current as ListViewRef<Item>);
  const follow = useEffectEvent((text: string | undefined) => {
    if (text === undefined ? preSearch : !filter) list.current?.fetch();
  });
  useEffect(() => follow(typed), [typed]);

  return (
    <Page>
      <SearchBar
        placeholder={placeholder}
        defaultValue={defaultValue}
        autoFocus={autoFocus}
        selectTextOnFocus={selectTextOnFocus}
        right={right}
        style={searchBarStyle}
        onChange={search}
      />
      {note && (
        <Text color="grey" style={styles.note}>
          {note}
        </Text>
      )}
      {isIdle ? (
        <View style={styles.idle}>
          <NoData type="goods" text={$t({ defaultMessage: '输入关键字查找' })} />
        </View>
      ) : (
        <ListView<Item>
          {...rest}
          ref={list}
          fetch={(query) => fetch({ ...query, keywords: noFetchWhenNoKeywords ? lastKeywords : keywords })}
          disabled={disabled || (noFetchWhenNoKeywords && !keywords)}
          filter={filter ? (item) => filter(item, keywords) : hides && ((item) => !hides(item))}
          extraData={filter ? [extraData, keywords].flat() : extraData}
        />
      )}
      {footer}
    </Page>
  );
}

Search.List = ListView;

const styles = StyleSheet.create({
  idle: { flex: 1, justifyContent: 'center' },
  note: { paddingHorizontal: whitespace_lg, paddingBottom: whitespace },
});
