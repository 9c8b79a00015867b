import type { ReactNode } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useSelection } from '#/components/hooks/useSelection';
import { CheckAll } from '#/components/input/CheckAll';
import { ChoicePage, type ItemOption, type ItemReader, optionReader } from '#/components/picker/ChoicePage';
import { useOffer, useWaitToast } from '#/components/picker/useOffer';
import { ChosenCount } from '#/components/text/ChosenCount';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Look<Item> {
  renderItem?: (item: Item, index: number) => ReactNode;
}

interface Props<Item> extends ItemReader<Item>, Look<Item> {
  placeholder?: string;
  /** Drawn at the right end of the search bar. */
  right?: ReactNode;
  /** Shown when the items couldn't be loaded. */
  failure?: ReactNode;
  data?: readonly Item[];
  /** The initial choice. */
  value?: readonly Item[];
  /** Several items, or just one. */
  multiple?: boolean;
  editable?: boolean;
  /** Gets the chosen items in the order in which they were chosen. */
  onChange: (chosen: Item[]) => void;
}

/** Chooses several items from a list. */
function Chooser<Item>({ value = [], multiple = true, editable = true, onChange, ...list }: Props<Item>) {
  const chosen = useSelection(value, list.keyExtractor, multiple);
  const confirm = () => onChange(chosen.items);

  const drawFooter = (visible: readonly Item[]) => {
    if (!multiple) return <ConfirmFooter disabled={!editable} onPress={confirm} />;
    const hasAll = chosen.hasAll(visible);
    return (
      <SubmitFooter
        left={
          <CheckAll
            checked={hasAll}
            // Before the items have loaded, a press would clear the choice.
            disabled={!editable || !list.data}
            onPress={() => chosen.choose(hasAll ? [] : visible)}
          />
        }
        center={<ChosenCount count={chosen.items.length} />}
        right={$t({ defaultMessage: '确定' })}
        disabled={!editable}
        onSubmit={confirm}
      />
    );
  };

  return (
    <ChoicePage
      {...list}
      multiple={multiple}
      isChosen={chosen.has}
      onPress={editable ? chosen.press : undefined}
      footer={drawFooter}
    />
  );
}

type Params<Item> = Pick<Props<Item>, 'value' | 'multiple' | 'editable' | 'onChange'>;

interface LoadingProps<Item, Query> extends ItemReader<Item>, Look<Item>, ScreenProps<Params<Item> & Query> {
  placeholder: string;
  load: (query: Query) => readonly Item[] | Promise<readonly Item[]>;
}

function LoadingChooser<Item, Query>({ navigation, route, load, ...list }: LoadingProps<Item, Query>) {
  const { value, multiple, editable, onChange, ...query } = route.params;
  const { isLoading, ...offer } = useOffer(async () => load(query as Query));
  useWaitToast(isLoading);
  const confirm = (chosen: Item[]) => {
    closeScreen(navigation, route);
    onChange(chosen);
  };
  return <Chooser {...list} {...offer} value={value} multiple={multiple} editable={editable} onChange={confirm} />;
}

interface ScreenLook<Item> extends Pick<Look<Item>, 'renderItem'> {
  /** Called when the screen opens, to use the present language. */
  placeholder?: () => string;
}

/** Makes a picker screen that loads its items. Its other parameters are passed to `load`. */
const create =
  <Item = ItemOption, Query extends object = object>(
    load: LoadingProps<Item, Query>['load'],
    { placeholder, ...options }: Partial<ItemReader<Item>> & ScreenLook<Item> = {},
  ) =>
  (screen: ScreenProps<Params<Item> & Query>) => (
    <LoadingChooser
      {...(optionReader as unknown as ItemReader<Item>)}
      placeholder={placeholder?.() ?? $t({ defaultMessage: '输入名称查询' })}
      {...options}
      {...screen}
      load={load}
    />
  );

export const MultiSelect = Object.assign(Chooser, { create });
