import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DateTab } from '#/components/filter/DateTab';
import { useNewDay } from '#/components/hooks/useToday';
import { Modal } from '#/components/overlay/Modal';
import { pickPeriod } from '#/components/picker/pickers';
import { Text } from '#/components/text/Text';
import { toolbarStyles } from '#/components/theme/toolbarStyles';
import type { DateRange } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import { isTooLong, quickPeriod } from '#/trade/fund/payLog/payLogQuery';

const QUICK = ['日', '周', '月'] as const;

/** Whether a period is allowed. Shows the reason if it isn't. */
function mayAsk(period: DateRange): boolean {
  if (!isTooLong(period)) return true;
  const { start, end } = period;
  Modal.error(
    $t({ defaultMessage: '查询日期' }),
    $t({ defaultMessage: '{start}至{end} 如时段包含今天和昨天，查询开始日期距今不允许超过10天' }, { start, end }),
  );
  return false;
}

interface Props {
  period: DateRange;
  onChange: (period: DateRange) => void;
}

/** Chooses the period of the payments, to the minute. Only an allowed period is marked. */
export function PeriodTabs({ period, onChange }: Props) {
  const [marked, setMarked] = useState(0);
  /** Marks the tab of the shown period again when the user returns without a choice. */
  const [returns, setReturns] = useState(0);
  const choose = async () => {
    const picked = await pickPeriod({ ...period, mode: 'datetime' });
    setReturns((count) => count + 1);
    if (!picked || !mayAsk(picked)) return;
    setMarked(QUICK.length);
    onChange(picked);
  };
  useNewDay(() => QUICK[marked] === '日' && onChange(quickPeriod('日')));
  return (
    <View>
      <View style={toolbarStyles.toolbar}>
        <Text size="h4" color="#fff" style={styles.period}>
          {period.start}
          {'\n'}
          {period.end}
        </Text>
        <DateTab
          key={returns}
          defaultTabIndex={marked}
          onPressIn={(place) => place === QUICK.length || mayAsk(quickPeriod(QUICK[place]!))}
          onPress={({ value }) => {
            const place = (QUICK as readonly string[]).indexOf(value);
            if (place < 0) return void choose();
            setMarked(place);
            onChange(quickPeriod(QUICK[place]!));
          }}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ period: { flexShrink: 1 } });
