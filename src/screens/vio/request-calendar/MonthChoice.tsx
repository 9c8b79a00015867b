import dayjs from 'dayjs';
import { StyleSheet } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useToday } from '#/components/hooks/useToday';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_color_grey, font_size_h4, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { dateWheels, fromWheels, toWheels } from '#/components/wheel/dateWheels';
import { usePick } from '#/components/wheel/usePick';
import { $t } from '#/services/text/intl';

interface Props {
  /** "YYYY-MM" */
  value: string;
  onChange: (value: string) => void;
}

/** Chooses a month up to the present one. */
export function MonthChoice({ value, onChange }: Props) {
  const month = dayjs(value);
  const limits = { maxDate: dayjs(useToday()).endOf('month') };
  const pick = usePick<number>((chosen) => onChange(fromWheels(month, chosen, limits).format('YYYY-MM')));
  const title = $t({ defaultMessage: '月份' });
  return (
    <PressArea
      aria-label={title}
      style={styles.month}
      onPress={() =>
        void pick({ title, columns: dateWheels('month', limits), value: toWheels(month, 'month', limits) })
      }
    >
      <Text color="dark">{month.format('YYYY/MM')}</Text>
      <Icon name="arrow-down" size={font_size_h4} color={font_color_grey} />
    </PressArea>
  );
}

const styles = StyleSheet.create({
  month: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, padding: whitespace },
});
