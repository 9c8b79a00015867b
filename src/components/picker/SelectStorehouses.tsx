import type { ComponentProps } from 'react';
import { Item, PickerItem } from '#/components/picker/PickerItem';
import type { Option } from '#/components/wheel/wheelSet';
import { navigate } from '#/services/navigation/rootNavigation';

type Props = ComponentProps<typeof PickerItem<number>>;

/** More than this are searched on a screen of their own. */
const FEW = 15;

/** The storehouse of a document. */
export function SelectStorehouses(props: Props) {
  const { data, value, title, required, disabled, onChange } = props;
  if (data.length <= FEW) return <PickerItem {...props} />;

  const chosen = value ? data.find((option) => option.value === value) : undefined;
  const open = () =>
    navigate('common/select-storehouses', {
      value: chosen ? [chosen] : [],
      multiple: false,
      data,
      onChange: ([option]: Option<number>[]) => option && onChange?.(option.value, option),
    });
  return <Item title={title} required={required} disabled={disabled} extra={chosen?.label} onPress={open} />;
}
