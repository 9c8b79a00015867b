import { Pressable, StyleSheet, View } from 'react-native';
import { Check } from '#/components/input/Check';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Option } from '#/services/text/sharedEnums';

interface Props<Value extends string> {
  options: readonly Option<Value>[];
  /** The ticked options. */
  value: readonly Value[];
  onChange: (value: Value[]) => void;
}

/** A list of options to tick, for names that are too long for chips. */
export const CheckRows = <Value extends string>({ options, value, onChange }: Props<Value>) => (
  <View>
    {options.map((option) => {
      const isTicked = value.includes(option.value);
      const toggle = () =>
        onChange(isTicked ? value.filter((each) => each !== option.value) : [...value, option.value]);
      return (
        <Pressable key={option.value} role="checkbox" aria-checked={isTicked} onPress={toggle} style={styles.row}>
          <Text size="h4" color="dark" style={styles.name}>
            {option.label}
          </Text>
          <Check checked={isTicked} />
        </Pressable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace, paddingVertical: whitespace_xs * 1.5 },
  name: { flex: 1 },
});
