import type { ItemOption } from '#/components/picker/ChoicePage';
import { optionReader } from '#/components/picker/ChoicePage';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { useOffer } from '#/components/picker/useOffer';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  title: string;
  fetch: () => Promise<ItemOption[]>;
  value?: ItemOption[];
  multiple?: boolean;
  placeholder?: string;
  onChange: (chosen: ItemOption[]) => void;
}

/** Chooses from a list that the opener loads. */
function SelectOptions({ navigation, route }: ScreenProps<Params>) {
  const { fetch, value, multiple, placeholder, onChange } = route.params;
  const { data, failure } = useOffer(fetch);

  return (
    <MultiSelect
      {...optionReader}
      data={data}
      failure={failure}
      value={value}
      multiple={multiple}
      placeholder={placeholder ?? $t({ defaultMessage: '输入名称查询' })}
      onChange={(chosen) => {
        closeScreen(navigation, route);
        onChange(chosen);
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'common/multi-select',
  component: SelectOptions,
  options: ({ route }) => ({ title: route.params?.title }),
});
