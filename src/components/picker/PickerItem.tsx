import { memo, type ReactNode } from 'react';
import { ListItem, type ListItemProps } from '#/components/list/ListItem';
import { NONE } from '#/components/text/orNone';
import type { WheelQuestion } from '#/components/wheel/pickColumns';
import { usePick } from '#/components/wheel/usePick';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

/** The props that a row passes to its wheels. */
export type PickerProps = Pick<WheelQuestion<unknown>, 'dismissText' | 'onDismiss'>;

interface RowProps extends Omit<ListItemProps, 'extra' | 'light' | 'arrow'> {
  extra?: string;
  /** Shown in light grey without a choice. Default: "请选择", or "--" in a disabled row. */
  placeholder?: string;
  disabled?: boolean;
}

/** A form row with a chosen value at its right end. */
export function PickerRow({
  disabled,
  placeholder = disabled ? NONE : $t({ defaultMessage: '请选择' }),
  extra = placeholder,
  onPress,
  ...rest
}: RowProps) {
  return (
    <ListItem
      {...rest}
      arrow={!disabled}
      onPress={disabled ? undefined : onPress}
      extra={extra}
      light={disabled || extra === placeholder}
      // The names of hundreds of branches would push the rest of the form away. A press shows all of them.
      extraLines={disabled ? undefined : 3}
    />
  );
}

interface Props<T> extends PickerProps, Pick<ListItemProps, 'title' | 'required'> {
  data: readonly Option<T>[];
  /** Absent, 0 and the empty text mean that nothing is chosen. */
  value?: T | null;
  onChange?: (value: T, option: Option<T>) => void;
  disabled?: boolean;
  /** Shown while nothing is chosen. */
  extra?: string;
  /** Reads the options again, where they couldn't be read. A press then does this, as the wheel would be empty. */
  readAgain?: () => unknown;
  /** The options are still on their way. The row says so, as its wheel would claim that there are none. */
  isLoading?: boolean;
}

/** A form row for one option of a list. */
export const PickerItem = memo(function PickerItem({
  title,
  data,
  value,
  onChange,
  required,
  disabled,
  extra,
  readAgain,
  isLoading,
  ...rest
}: Props<unknown>) {
  const pick = usePick<unknown>(([chosen]) => {
    for (const option of data) if (option.value === chosen) onChange?.(option.value, option);
  });
  const chosen = value ? data.find((option) => option.value === value) : undefined;
  const name = typeof title === 'string' ? title : undefined;
  const isAwaited = !!isLoading && !data.length;
  return (
    <PickerRow
      title={title}
      required={required}
      disabled={disabled || isAwaited}
      placeholder={isAwaited ? $t({ defaultMessage: '正在努力加载中...' }) : undefined}
      extra={chosen?.label ?? extra}
      onPress={() => {
        if (readAgain && !data.length) void readAgain();
        else void pick({ ...rest, title: name, columns: [data], value: value ? [value] : [] });
      }}
    />
  );
}) as <T>(props: Props<T>) => ReactNode;
