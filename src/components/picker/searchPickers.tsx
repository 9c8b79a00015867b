import type { ReactNode } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useSelection } from '#/components/hooks/useSelection';
import { ListItem } from '#/components/list/ListItem';
import { Search, type SearchQuery } from '#/components/list/Search';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { type SinglePickParams, useSinglePick } from '#/components/picker/useSinglePick';
import { Text } from '#/components/text/Text';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

/** The data source of a search. `Params` are the parameters of the screen. */
interface Source<Item, Params> {
  fetch: (query: SearchQuery, params: Params) => Promise<readonly Item[]>;
  /** Filters the loaded records on the device. Typing then sends no request. */
  filter?: (item: Item, keywords: string) => boolean;
  keyOf: (item: Item) => string | number;
  renderItem: (item: Item) => ReactNode;
  placeholder?: () => string;
  limit?: number;
  /** Milliseconds between the last keystroke and the search. */
  delay?: number;
  initialNumToRender?: number;
}

interface PickerProps<Item, Params extends object> extends ScreenProps<SinglePickParams<Item> & Params> {
  source: Source<Item, Params>;
}

function SearchPicker<Item, Params extends object>({ source, ...screen }: PickerProps<Item, Params>) {
  const { fetch, keyOf, renderItem, placeholder, ...look } = source;
  const pick = useSinglePick<Item>(screen);
  return (
    <Search<Item>
      {...look}
      placeholder={placeholder?.()}
      preFetch
      fetch={(query) => fetch(query, screen.route.params ?? {})}
      keyExtractor={(item) => String(keyOf(item))}
      renderItem={({ item }) => (
        <ListItem onPress={() => pick(item)}>
          <Text size="h3" color="dark">
            {renderItem(item)}
          </Text>
        </ListItem>
      )}
    />
  );
}

/** Makes a picker where a tap chooses one of the results. */
export const createSearchPicker =
  <Item, Params extends object = object>(source: Source<Item, Params>) =>
  (screen: ScreenProps<SinglePickParams<Item> & Params>) => <SearchPicker {...screen} source={source} />;

interface ChooserParams<Item> {
  value?: readonly Item[];
  multiple?: boolean;
  onChange?: (chosen: Item[]) => void;
}

interface ChooserProps<Item, Params extends object> extends ScreenProps<ChooserParams<Item> & Params> {
  source: Source<Item, Params>;
}

function SearchChooser<Item, Params extends object>({ source, navigation, route }: ChooserProps<Item, Params>) {
  const { fetch, keyOf, renderItem, placeholder, ...look } = source;
  const { value = [], multiple = false, onChange } = route.params ?? {};
  const chosen = useSelection(value, keyOf, multiple);
  const confirm = () => {
    onChange?.(chosen.items);
    closeScreen(navigation, route);
  };
  return (
    <Search<Item>
      {...look}
      placeholder={placeholder?.()}
      preFetch
      fetch={(query) => fetch(query, route.params ?? {})}
      keyExtractor={(item) => String(keyOf(item))}
      extraData={chosen.items}
      renderItem={({ item }) => (
        <ChoiceRow chosen={chosen.has(item)} multiple={multiple} onPress={() => chosen.press(item)}>
          {renderItem(item)}
        </ChoiceRow>
      )}
      footer={<ConfirmFooter onPress={confirm} />}
    />
  );
}

/** Makes a picker where one or several of the results are ticked and then confirmed. */
export const createSearchChooser =
  <Item, Params extends object = object>(source: Source<Item, Params>) =>
  (screen: ScreenProps<ChooserParams<Item> & Params>) => <SearchChooser {...screen} source={source} />;
