import { StyleSheet } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import type { PickerProps } from '#/components/picker/PickerItem';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_size, grey_color } from '#/components/theme/themeTokens';
import { usePick } from '#/components/wheel/usePick';
import type { Option } from '#/services/text/sharedEnums';

interface Props<Value> extends PickerProps {
  /** The first element of a list is used. */
  value?: Value | readonly Value[];
  data: readonly Option<Value>[];
  /** Gets the picked value as a list of one. */
  onChange?: (values: Value[]) => void;
  disabled?: boolean;
}

/** A value within a line, with an arrow that opens the wheel. */
export function DropDown<Value>({ value, data, onChange, disabled = false, ...rest }: Props<Value>) {
  const pick = usePick<Value>((chosen) => onChange?.(chosen));
  const current = (Array.isArray(value) ? value[0] : value) as Value;
  const written = data.find((option) => option.value === current)?.label ?? String(current ?? '');
  if (disabled) {
    return (
      <Text size="h3" color="light">
        {written}
      </Text>
    );
  }

  const options = data.length ? data : [{ label: written, value: current }];
  return (
    <PressArea
      aria-haspopup="listbox"
      onPress={() => pick({ ...rest, columns: [options], value: [current] })}
      style={styles.row}
    >
      <Text size="h3" color="dark">
        {written}
      </Text>
      <Icon name="arrow-down" size={font_size} color={grey_color} />
    </PressArea>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 10 } });
