import dayjs from 'dayjs';
import { useState } from 'react';
import { View } from 'react-native';
import { DateTab } from '#/components/filter/DateTab';
import { maySee } from '#/components/filter/maySee';
import { pickMonth } from '#/components/picker/pickers';
import { SelectBranches } from '#/components/picker/SelectBranches';
import { usePicker } from '#/components/picker/usePicker';
import { toolbarStyles } from '#/components/theme/toolbarStyles';
import type { DateRange } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import { getDefaultReportParamsByYear, type ReportQuery } from '#/trade/report/reportService';

const DAY = 'YYYY-MM-DD';

const tabs = () => [
  { name: $t({ defaultMessage: '今年' }), value: '今年' },
  { name: $t({ defaultMessage: '去年' }), value: '去年' },
  { name: $t({ defaultMessage: '月自定义' }), value: '月' },
];

const wholeOf = (unit: 'year' | 'month', day: string | dayjs.Dayjs): DateRange => ({
  start: dayjs(day).startOf(unit).format(DAY),
  end: dayjs(day).endOf(unit).format(DAY),
});
const lastYear = (): DateRange => wholeOf('year', dayjs().subtract(1, 'year'));

/** Returns the first day of a tab's period. */
const firstDay = (type: string): string => (type === '去年' ? lastYear() : getDefaultReportParamsByYear()).start;

interface Props {
  value: ReportQuery;
  onChange: (value: ReportQuery) => void;
}

/** Chooses whole years and months. */
export function HistoryQueries({ value, onChange }: Props) {
  const [timesLeft, setTimesLeft] = useState(0);
  const pick = usePicker(
    async (date: string) => (await pickMonth({ value: date })) ?? null,
    (month) => {
      if (month) onChange({ ...value, ...wholeOf('month', month), type: '月' });
      // Without a chosen month the tabs are drawn again, to mark the current period.
      else setTimesLeft(timesLeft + 1);
    },
  );
  const choose = (type: string) => {
    if (type === '月') return void pick(value.start);
    const { start, end } = type === '去年' ? lastYear() : getDefaultReportParamsByYear();
    onChange({ ...value, start, end, type });
  };
  return (
    <View style={toolbarStyles.toolbar}>
      <View style={toolbarStyles.slot}>
        {!value.isOneBranch && (
          <SelectBranches value={value.branches} onChange={(branches) => onChange({ ...value, branches })} multiple />
        )}
      </View>
      <DateTab
        key={timesLeft}
        tabs={tabs()}
        defaultTabIndex={tabs().findIndex((tab) => tab.value === value.type)}
        onPressIn={(_, tab) => tab.value === value.type || maySee(firstDay(tab.value))}
        onPress={(tab) => choose(tab.value)}
      />
    </View>
  );
}
