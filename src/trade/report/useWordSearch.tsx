import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect, useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLatest } from '#/components/hooks/useLatest';
import { SearchBar } from '#/components/list/SearchBar';
import { commonStyles } from '#/components/theme/commonStyles';
import { mentions } from '#/services/text/mentions';
import type { GroupRow, ReportParams, WordSearch } from '#/trade/report/report';

/** The time between the last keystroke and the search, in milliseconds. */
const PAUSE = 500;

/**
 * The search words of a report. They are kept between groups that both have a search field, such as goods and
 * categories. Fields with `remembers` get their words back later.
 */
export function useWordSearch(search: WordSearch | undefined) {
  const navigation = useNavigation();
  const [typed, setTyped] = useState({ words: '', stay: false });
  if (typed.words && !search && !typed.stay) setTyped({ words: '', stay: false });
  const { words } = typed;
  const latest = useLatest(words);
  // The search field may have gone before the pause ends, so the words bring along whether they stay.
  const type = useDebounce((next: string, stay: boolean) => setTyped({ words: next, stay }), PAUSE);

  const placeholder = search?.placeholder;
  const stays = !!search?.remembers;
  useLayoutEffect(() => {
    if (placeholder === undefined) return;
    navigation.setOptions({
      headerTitleContainerStyle: commonStyles.titleField,
      headerTitle: () => (
        <SearchBar.Search
          type="light"
          placeholder={placeholder}
          defaultValue={latest.current}
          onChange={(text) => type(text, stays)}
        />
      ),
    });
    return () => navigation.setOptions({ headerTitleContainerStyle: undefined, headerTitle: undefined });
  }, [navigation, placeholder, stays, latest, type]);

  const filter = search?.param;
  return {
    words,
    /**
     * The parameters for the words. They aren't passed on to the screen of a found row, which shows all of its data.
     */
    params: (filter && words ? { [filter]: words } : {}) as ReportParams,
    matches: search && !filter && words ? ({ label }: Pick<GroupRow, 'label'>) => mentions(words, label) : undefined,
  };
}
