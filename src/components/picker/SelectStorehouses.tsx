import type { ComponentProps } from 'react';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickStorehouse } from '#/components/picker/pickers';

type Props = ComponentProps<typeof PickerItem<number>>;

/** Longer lists open a search screen. */
const FEW = 15;

/** The storehouse of a document. */
export function SelectStorehouses(props: Props) {
  const { data, value, title, required, disabled, onChange } = props;
  if (data.length <= FEW) return <PickerItem {...props} />;

  const chosen = value ? data.find((option) => option.value === value) : undefined;
  return (
    <PickItem
      title={title}
      required={required}
      disabled={disabled}
      extra={chosen?.label}
      pick={() => pickStorehouse({ value: chosen, data })}
      onChange={(option) => onChange?.(option.value, option)}
    />
  );
}
