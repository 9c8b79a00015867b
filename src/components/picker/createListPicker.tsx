import { ListView } from '#/components/list/ListView';
import { Page } from '#/components/page/Page';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

interface Source<Item> {
  fetch: () => Promise<readonly Item[]>;
  /** Returns the key of an item as a text. */
  keyOf: (item: Item) => string;
  labelOf: (item: Item) => string;
}

interface Params<Item> {
  /** The initial choice. */
  value?: readonly Item[];
  onChange?: (chosen: [Item]) => void;
}

interface Props<Item> extends ScreenProps<Params<Item>> {
  source: Source<Item>;
}

function ListPicker<Item>({ source, navigation, route }: Props<Item>) {
  const { fetch, keyOf, labelOf } = source;
  const { value = [], onChange } = route.params ?? {};
  const chosen = value.map(keyOf);
  const choose = (item: Item) => {
    onChange?.([item]);
    closeScreen(navigation, route);
  };
  return (
    <Page>
      <ListView
        preFetch
        limit={Number.MAX_SAFE_INTEGER}
        fetch={fetch}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <ChoiceRow chosen={chosen.includes(keyOf(item))} onPress={() => choose(item)}>
            {labelOf(item)}
          </ChoiceRow>
        )}
      />
    </Page>
  );
}

/** Makes a picker over a short list, where a tap chooses. */
export const createListPicker =
  <Item,>(source: Source<Item>) =>
  (screen: ScreenProps<Params<Item>>) => <ListPicker {...screen} source={source} />;
