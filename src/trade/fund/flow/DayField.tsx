import dayjs from 'dayjs';
import { Pressable, StyleSheet } from 'react-native';
import { useToday } from '#/components/hooks/useToday';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { dateWheels, fromWheels, toWheels } from '#/components/wheel/dateWheels';
import { usePick } from '#/components/wheel/usePick';
import { $t } from '#/services/text/intl';

interface Props {
  /** "YYYY-MM-DD"; empty before a day is chosen. */
  value: string;
  onChange: (day: string) => void;
}

/** Chooses a day up to today. White, for green bars. */
export function DayField({ value, onChange }: Props) {
  const limits = { maxDate: dayjs(useToday()).endOf('day') };
  const start = dayjs(value || undefined).startOf('day');
  const pick = usePick<number>((chosen) => onChange(fromWheels(start, chosen, limits).format('YYYY-MM-DD')));
  return (
    <Pressable
      role="button"
      onPress={() =>
        void pick({
          title: $t({ defaultMessage: '选择日期' }),
          columns: dateWheels('day', limits),
          value: toWheels(start, 'day', limits),
        })
      }
      style={styles.field}
    >
      <Text size="h3" color="#fff">
        {value || $t({ defaultMessage: '选择日期' })}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({ field: { paddingVertical: whitespace_xs } });
