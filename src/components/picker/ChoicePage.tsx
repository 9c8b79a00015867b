import { isValidElement, type ReactNode, useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { SearchBar } from '#/components/list/SearchBar';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { mentions } from '#/services/text/mentions';

/** How a chooser reads its items, of whatever type. */
export interface ItemReader<Item> {
  /** Keys are compared as they are: the number 1 is not the text "1". */
  keyExtractor: (item: Item) => unknown;
  labelExtractor: (item: Item) => string;
  filter: (item: Item, text: string) => boolean;
}

export interface ItemOption<Value = unknown> {
  value: Value;
  label: string;
}

/** For lists of options. */
export const optionReader: ItemReader<ItemOption> = {
  keyExtractor: ({ value }) => value,
  labelExtractor: ({ label }) => label,
  filter: ({ label }, text) => mentions(text, label),
};

interface Props<Item> extends ItemReader<Item> {
  /** Absent while they are loading. */
  data?: readonly Item[];
  /** Shown when the items couldn't be loaded. */
  failure?: ReactNode;
  placeholder?: string;
  /** False leaves the search bar out of a page with few items. */
  searches?: boolean;
  /** Drawn at the right end of the search bar. */
  right?: ReactNode;
  /** Stands above the items. */
  head?: ReactNode;
  renderItem?: (item: Item, index: number) => ReactNode;
  isChosen: (item: Item) => boolean;
  multiple: boolean;
  /** Without it the page only shows the choice. */
  onPress?: (item: Item) => void;
  /** Gets the items that match the search. */
  footer: (visible: readonly Item[]) => ReactNode;
}

/** A page on which items are chosen from a list. */
export function ChoicePage<Item>({
  data,
  failure,
  placeholder,
  searches = true,
  right,
  head,
  keyExtractor,
  labelExtractor,
  filter,
  renderItem,
  isChosen,
  multiple,
  onPress,
  footer,
}: Props<Item>) {
  const [text, setText] = useState('');
  const search = useDebounce(setText, 300);
  const visible = data?.filter((item) => filter(item, text)) ?? [];

  return (
    <Page>
      {searches && <SearchBar placeholder={placeholder} right={right} onChange={search} />}
      {head}
      <VirtualList
        data={visible}
        keyExtractor={(item) => String(keyExtractor(item))}
        ListEmptyComponent={data ? <NoData /> : isValidElement(failure) ? failure : null}
        renderItem={({ item, index }) => (
          <ChoiceRow chosen={isChosen(item)} multiple={multiple} onPress={onPress && (() => onPress(item))}>
            {renderItem ? renderItem(item, index) : labelExtractor(item)}
          </ChoiceRow>
        )}
      />
      {footer(visible)}
    </Page>
  );
}
