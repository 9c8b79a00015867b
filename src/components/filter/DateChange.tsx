import dayjs from 'dayjs';
import { Pressable, StyleSheet, View } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h1 } from '#/components/theme/themeTokens';
import type { PeriodType } from '#/services/dates/periods';
import { stepPeriod } from '#/services/dates/stepPeriod';
import { $t } from '#/services/text/intl';

interface Props {
  type: PeriodType;
  start: string;
  end: string;
  format?: string;
  onChange: (start: string, end: string) => void;
  startMinDate?: Date;
  endMaxDate?: Date;
  /** Refuses periods that begin in the future. */
  limitTime?: boolean;
  /** Keeps the last day of the present period, even when that lies in the future. */
  allowDayEnd?: boolean;
  disabled?: boolean;
  backgroundColor?: string;
  color?: string;
}

const dayOf = (date: dayjs.ConfigType): string => dayjs(date).format('YYYY-MM-DD');
/** Cuts the end of the present period to now. Periods in the future keep their end. */
const upToNow = (from: dayjs.Dayjs, to: dayjs.Dayjs): dayjs.Dayjs => {
  const now = dayjs();
  return to.isAfter(now) && !from.isAfter(now) ? now : to;
};
const refuse = (message: string): void => Modal.error(message);

/** Shows a period and steps to the one before and the one after. */
export function DateChange({
  type,
  start,
  end,
  format = 'YYYY-MM-DD',
  onChange,
  startMinDate,
  endMaxDate,
  limitTime = true,
  allowDayEnd = false,
  disabled = false,
  backgroundColor,
  color = '#fff',
}: Props) {
  const previous = () => {
    const [from, to] = stepPeriod(type, { start, end }, -1);
    if (startMinDate && dayOf(startMinDate) > dayOf(from))
      return refuse($t({ defaultMessage: '开始时间不可早于{date}' }, { date: dayOf(startMinDate) }));
    onChange(from.format(format), upToNow(from, to).format(format));
  };

  const next = () => {
    const [from, to] = stepPeriod(type, { start, end }, 1);
    if (endMaxDate && dayOf(endMaxDate) < dayOf(to))
      return refuse($t({ defaultMessage: '结束时间不可晚于{date}' }, { date: dayOf(endMaxDate) }));
    if (limitTime && from.isAfter(dayjs())) return refuse($t({ defaultMessage: '开始时间不可晚于当前时间' }));
    onChange(from.format(format), (limitTime && !allowDayEnd ? upToNow(from, to) : to).format(format));
  };

  const arrow = (name: GlyphName, label: string, step: () => void) =>
    disabled ? (
      <View style={styles.side} />
    ) : (
      <Pressable
        role="button"
        aria-label={label}
        onPress={step}
        style={({ pressed }) => [styles.side, pressed && styles.dimmed]}
      >
        <Icon name={name} size={font_size_h1} color={color} />
      </Pressable>
    );

  return (
    <View style={[styles.row, { backgroundColor }]}>
      {arrow('arrow-left', $t({ defaultMessage: '上一期' }), previous)}
      <Text size="h3" color={color} numberOfLines={1}>
        {$t({ defaultMessage: '{start}至{end}' }, { start, end })}
      </Text>
      {arrow('arrow-right', $t({ defaultMessage: '下一期' }), next)}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: scaleSize(80) },
  side: { flex: 1, height: '100%', justifyContent: 'center', alignItems: 'center' },
  dimmed: { opacity: 0.6 },
});
