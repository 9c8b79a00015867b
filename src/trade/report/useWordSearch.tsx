import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useDebounce } from '#/components/hooks/useDebounce';
import { SearchBar } from '#/components/list/SearchBar';
import type { GroupRow, ReportParams, WordSearch } from '#/trade/report/report';

/** The time between the last keystroke and the search, in milliseconds. */
const PAUSE = 500;

/** The words belong to a filter: those for categories stay while goods are searched by the same one, and go otherwise. */
export function useWordSearch(search: WordSearch | undefined) {
  const navigation = useNavigation();
  const filter = search && (search.param ?? '');
  const [typed, setTyped] = useState({ filter, words: '' });
  if (typed.filter !== filter) setTyped({ filter, words: '' });
  // A pause that ends after the search has changed brings words of the one before.
  const type = useDebounce((next: typeof typed) => next.filter === filter && setTyped(next), PAUSE);

  const placeholder = search?.placeholder;
  useLayoutEffect(() => {
    if (placeholder === undefined) return;
    navigation.setOptions({
      headerTitleContainerStyle: styles.field,
      headerTitle: () => (
        <SearchBar.Search type="light" placeholder={placeholder} onChange={(words) => type({ filter, words })} />
      ),
    });
    return () => navigation.setOptions({ headerTitleContainerStyle: undefined, headerTitle: undefined });
  }, [navigation, placeholder, filter, type]);

  const { words } = typed;
  return {
    /** What the words add to the question. A row that they have found is opened whole, so they aren't handed on. */
    params: (filter && words ? { [filter]: words } : {}) as ReportParams,
    matches: filter === '' && words ? ({ label }: Pick<GroupRow, 'label'>) => label.includes(words) : undefined,
  };
}

// Takes nearly all the room that the sides could have.
const styles = StyleSheet.create({ field: { flexGrow: 99, maxWidth: '100%', alignItems: 'stretch' } });
