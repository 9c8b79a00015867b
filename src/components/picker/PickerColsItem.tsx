import type { ListItemProps } from '#/components/list/ListItem';
import { type PickerProps, PickerRow } from '#/components/picker/PickerItem';
import { usePick } from '#/components/wheel/usePick';
import { cascade, type NestedOption } from '#/components/wheel/wheelSet';

interface Props<T> extends PickerProps, Pick<ListItemProps, 'title' | 'required'> {
  /** The chosen value of each wheel. */
  value?: readonly T[];
  onChange?: (value: T[], data: readonly NestedOption<T>[]) => void;
  /** The number of wheels. */
  cols?: number;
  data: readonly NestedOption<T>[];
  disabled?: boolean;
  extra?: string;
}

/** The labels along the branches that lead to the chosen values. */
function path<T>(branches: readonly NestedOption<T>[], [value, ...rest]: readonly T[]): string[] {
  const found = branches.find((branch) => branch.value === value);
  return found ? [found.label, ...path(found.children ?? [], rest)] : [];
}

/** A form row for a choice that narrows from wheel to wheel, such as province, city and district. @public */
export function PickerColsItem<T>({
  title,
  value = [],
  onChange,
  required,
  cols = 3,
  data,
  disabled,
  extra,
  ...rest
}: Props<T>) {
  const pick = usePick<T>((chosen) => onChange?.(chosen, data));
  const name = typeof title === 'string' ? title : undefined;
  return (
    <PickerRow
      title={title}
      required={required}
      disabled={disabled}
      extra={path(data, value).join(' ') || extra}
      onPress={() => pick({ ...rest, title: name, columns: cascade(data, cols), value })}
    />
  );
}
