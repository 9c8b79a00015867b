import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect, useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLatest } from '#/components/hooks/useLatest';
import { SearchBar } from '#/components/list/SearchBar';
import { commonStyles } from '#/components/theme/commonStyles';
import type { GroupRow, ReportParams, WordSearch } from '#/trade/report/report';

/** The time between the last keystroke and the search, in milliseconds. */
const PAUSE = 500;

/**
 * The search words of a report. They outlast a change between groups that both have a search field, such as goods and
 * categories. Fields that remember their words get them back later.
 */
export function useWordSearch(search: WordSearch | undefined) {
  const navigation = useNavigation();
  const [typed, setTyped] = useState({ words: '', stay: false });
  if (typed.words && !search && !typed.stay) setTyped({ words: '', stay: false });
  const { words } = typed;
  const latest = useLatest(words);
  // A pause may end after the field has gone.
  const type = useDebounce((next: string) => search && setTyped({ words: next, stay: !!search.remembers }), PAUSE);

  const placeholder = search?.placeholder;
  useLayoutEffect(() => {
    if (placeholder === undefined) return;
    navigation.setOptions({
      headerTitleContainerStyle: commonStyles.titleField,
      headerTitle: () => (
        <SearchBar.Search type="light" placeholder={placeholder} defaultValue={latest.current} onChange={type} />
      ),
    });
    return () => navigation.setOptions({ headerTitleContainerStyle: undefined, headerTitle: undefined });
  }, [navigation, placeholder, latest, type]);

  const filter = search?.param;
  return {
    words,
    /** What the words add to the question. A row that they have found is opened whole, so they aren't handed on. */
    params: (filter && words ? { [filter]: words } : {}) as ReportParams,
    matches: search && !filter && words ? ({ label }: Pick<GroupRow, 'label'>) => label.includes(words) : undefined,
  };
}
