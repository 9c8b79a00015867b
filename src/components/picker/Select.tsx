import { type ReactNode, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { ChoicePage, type ItemOption, type ItemReader, optionReader } from '#/components/picker/ChoicePage';
import { useOffer } from '#/components/picker/useOffer';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props<Item> extends ItemReader<Item> {
  data?: readonly Item[];
  /** Shown when the items couldn't be loaded. */
  failure?: ReactNode;
  /** The initial choice. */
  value?: Item;
  placeholder?: string;
  onChange: (chosen: Item) => void;
}

/** Chooses exactly one item from a list. */
function Chooser<Item>({ value, onChange, ...list }: Props<Item>) {
  const { keyExtractor } = list;
  const [chosen, setChosen] = useState(() => value);
  return (
    <ChoicePage
      {...list}
      multiple={false}
      isChosen={(item) => chosen !== undefined && keyExtractor(item) === keyExtractor(chosen)}
      onPress={(item) => setChosen(() => item)}
      footer={() => (
        <ConfirmFooter disabled={chosen === undefined} onPress={() => chosen !== undefined && onChange(chosen)} />
      )}
    />
  );
}

type Params<Value> = Pick<Props<ItemOption<Value>>, 'value' | 'onChange'>;

interface LoadingProps<Value, Query> extends ScreenProps<Params<Value> & Query> {
  load: (query: Query) => readonly ItemOption<Value>[] | Promise<readonly ItemOption<Value>[]>;
  placeholder?: string;
}

function LoadingChooser<Value, Query>({ navigation, route, load, placeholder }: LoadingProps<Value, Query>) {
  const { value, onChange, ...query } = route.params;
  const { data, failure } = useOffer(async () => load(query as Query));
  const confirm = (chosen: ItemOption<Value>) => {
    closeScreen(navigation, route);
    onChange(chosen);
  };
  return (
    <Chooser
      {...(optionReader as ItemReader<ItemOption<Value>>)}
      placeholder={placeholder ?? $t({ defaultMessage: '输入名称查询' })}
      data={data}
      failure={failure}
      value={value}
      onChange={confirm}
    />
  );
}

/** Makes a picker screen that loads its options. Its other parameters are passed to `load`. */
const create =
  <Value = unknown, Query extends object = object>(
    load: LoadingProps<Value, Query>['load'],
    placeholder?: () => string,
  ) =>
  (screen: ScreenProps<Params<Value> & Query>) => (
    <LoadingChooser {...screen} load={load} placeholder={placeholder?.()} />
  );

export const Select = Object.assign(Chooser, { create });
