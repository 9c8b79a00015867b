import { useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { SearchBar } from '#/components/list/SearchBar';
import { SearchBarFilter } from '#/components/list/SearchBarFilter';
import { SearchBarScan } from '#/components/list/SearchBarScan';
import { searchText } from '#/components/list/searchText';
import { Scanner } from '#/devices/scanner/Scanner';

export interface ListSearch {
  placeholder: string;
  /** Milliseconds of quiet after which the text is searched for; 300 unless given. */
  delay?: number;
  /** Gets what a handheld or the camera has read. `search` puts a text into the field and searches for it at once. */
  onScan?: (code: string, search: (text: string) => void) => unknown;
  /** The camera opens from the title bar. */
  scansAbove?: boolean;
  /** The filter opens from the title bar. */
  filtersAbove?: boolean;
  autoFocus?: boolean;
}

interface Props extends ListSearch {
  onSearch: (keywords: string) => void;
  onFilter?: () => void;
}

/** The field above a list of documents, with the ways to scan and to filter. */
export function DocumentSearchBar({
  placeholder,
  delay = 300,
  onScan,
  scansAbove,
  autoFocus,
  onSearch,
  onFilter,
}: Props) {
  const [text, setText] = useState('');
  const searchLater = useDebounce(onSearch, delay);
  const type = (typed: string) => {
    setText(typed);
    searchLater(searchText(typed));
  };
  const search = (found: string) => {
    type(found);
    onSearch(searchText(found));
  };
  return (
    <>
      {onScan && <Scanner onSuccess={(code) => onScan(code, search)} />}
      <SearchBar
        value={text}
        placeholder={placeholder}
        autoFocus={autoFocus}
        onChange={type}
        right={
          <>
            {onScan && !scansAbove && <SearchBarScan />}
            {onFilter && <SearchBarFilter onPress={onFilter} />}
          </>
        }
      />
    </>
  );
}
