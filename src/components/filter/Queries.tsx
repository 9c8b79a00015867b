import dayjs from 'dayjs';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DateChange } from '#/components/filter/DateChange';
import { DateTab, type PeriodTab, periodTabs } from '#/components/filter/DateTab';
import { getDuration } from '#/components/filter/getDuration';
import { maySee } from '#/components/filter/maySee';
import { useNewDay } from '#/components/hooks/useToday';
import { pickPeriod } from '#/components/picker/pickers';
import { SelectBranches } from '#/components/picker/SelectBranches';
import { usePicker } from '#/components/picker/usePicker';
import { useAppWindow } from '#/components/theme/appWindow';
import { toolbarStyles } from '#/components/theme/toolbarStyles';
import type { BranchOffer } from '#/services/branch/branchChoice';
import type { DateRange, PeriodType } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';

/** The period of a screen's query. */
export interface DateQueryValue extends DateRange {
  type: PeriodType;
}

/** One day: today unless given. */
export const oneDay = (day = dayjs().format('YYYY-MM-DD')): DateQueryValue => ({ start: day, end: day, type: '日' });

interface Props {
  /** Default: today. The bar doesn't call `onChange` when it opens. */
  defaultValue?: Partial<DateQueryValue>;
  /** Replaces the shown period when the screen changes it, such as by restoring a query. */
  value?: DateQueryValue;
  onChange: (value: DateQueryValue) => void;
  /** Drawn at the left. */
  other?: ReactNode;
  /** Shows the period, but no tabs and arrows. */
  disabled?: boolean;
  /** Refuses periods in the future. Default: the arrows refuse them, the date page offers three years. */
  limitTime?: boolean;
  /** The longest range that the user can choose, in days. */
  timeSpan?: number;
  startMinDate?: Date;
  endMinDate?: Date;
  endMaxDate?: Date;
  /** Offers the year too. */
  selectYear?: boolean;
  /** Offers a range that the user chooses. Default: true. */
  customDate?: boolean;
  /** Returns the days of a tab. Default: those up to today. */
  daysOf?: (type: PeriodType) => DateRange;
}

/** From this width on everything is drawn in one row. */
const WIDE = 667;

const presetOf = (type: PeriodType): DateRange => {
  const [start, end] = getDuration(type, 'YYYY-MM-DD', true);
  return { start, end };
};

const withYear = (tabs: PeriodTab[]): PeriodTab[] => [
  ...tabs.slice(0, -1),
  { name: $t({ defaultMessage: '年' }), value: '年' },
  ...tabs.slice(-1),
];

const isSame = (one?: DateQueryValue, other?: DateQueryValue): boolean =>
  one?.start === other?.start && one?.end === other?.end && one?.type === other?.type;

function DateQueries({
  value: given,
  defaultValue = given,
  onChange,
  other,
  disabled = false,
  limitTime,
  timeSpan,
  startMinDate,
  endMinDate,
  endMaxDate,
  selectYear = false,
  customDate = true,
  daysOf = presetOf,
}: Props) {
  const [value, setValue] = useState<DateQueryValue>(() => ({ ...oneDay(), ...defaultValue }));
  const [wasDisabled, setWasDisabled] = useState(disabled);
  if (disabled !== wasDisabled) {
    setWasDisabled(disabled);
    if (disabled) setValue({ ...value, ...defaultValue });
  }
  const [followed, setFollowed] = useState({ given, changes: 0 });
  if (!isSame(given, followed.given)) {
    const isOwn = !given || isSame(given, value);
    setFollowed({ given, changes: followed.changes + (isOwn ? 0 : 1) });
    if (!isOwn) setValue({ start: given.start, end: given.end, type: given.type });
  }
  const isOneRow = useAppWindow().width >= WIDE || disabled;

  const take = (change: Partial<DateQueryValue>) => {
    const next = { ...value, ...change };
    if (!maySee(next.start)) return;
    setValue(next);
    onChange(next);
  };
  // A bar that shows the latest day goes on with the new one. Another period was chosen by the user.
  useNewDay((passed) => {
    const latest = daysOf('日');
    if (value.type === '日' && dayjs(value.start).add(passed, 'day').isSame(latest.start, 'day')) take(latest);
  });

  const pickDays = usePicker(pickPeriod, (days) => take({ ...days, type: '自定义' }));
  const chooseDays = async () => {
    await pickDays({
      start: value.start,
      end: value.end,
      timeSpan,
      startMinDate,
      endMinDate,
      endMaxDate: limitTime ? undefined : dayjs().add(3, 'year').toDate(),
    });
    // The user may have left the date page without a choice: marks the tab of the shown period again.
    setFollowed((known) => ({ ...known, changes: known.changes + 1 }));
  };

  const offered = selectYear ? withYear(periodTabs()) : periodTabs();
  const tabs = customDate ? offered : offered.slice(0, -1);
  const tab = (
    <DateTab
      // Marks the tab of a period that wasn't chosen by a press on it.
      key={followed.changes}
      tabs={tabs}
      defaultTabIndex={tabs.findIndex((each) => each.value === value.type)}
      onPressIn={(_, { value: type }) => type === '自定义' || maySee(daysOf(type).start)}
      onPress={({ value: type }) => (type === '自定义' ? void chooseDays() : take({ ...daysOf(type), type }))}
    />
  );
  const stepper = (
    <DateChange
      {...value}
      onChange={(start, end) => take({ start, end })}
      startMinDate={startMinDate}
      endMaxDate={endMaxDate}
      limitTime={limitTime}
      disabled={disabled}
      backgroundColor={isOneRow ? undefined : '#3C8261'}
    />
  );

  return (
    <View>
      <View style={toolbarStyles.toolbar}>
        <View style={other ? toolbarStyles.slot : styles.rest}>{other}</View>
        {!disabled && tab}
        {isOneRow && <View style={styles.rest}>{stepper}</View>}
      </View>
      {!isOneRow && stepper}
    </View>
  );
}

interface BranchProps<Value> extends Omit<Props, 'defaultValue' | 'value' | 'onChange'> {
  value: Value & { branches: BranchOffer[] };
  /** Gets the whole value, the period and the branches. */
  onChange: (value: Value & { branches: BranchOffer[] }) => void;
  multiple?: boolean;
  hiddenBranch?: boolean;
}

/** `Queries` with a field for the branches. */
function BranchQueries<Value extends DateQueryValue>({
  value,
  onChange,
  multiple,
  hiddenBranch = false,
  ...rest
}: BranchProps<Value>) {
  const { start, end, type, branches } = value;
  return (
    <DateQueries
      {...rest}
      value={{ start, end, type }}
      onChange={(period) => onChange({ ...value, ...period })}
      other={
        hiddenBranch ? undefined : (
          <SelectBranches
            value={branches}
            onChange={(chosen) => onChange({ ...value, branches: chosen })}
            multiple={multiple}
          />
        )
      }
    />
  );
}

const styles = StyleSheet.create({ rest: { flexGrow: 1 } });

/** The bar above a report where the user chooses its period. */
export const Queries = Object.assign(DateQueries, { Branch: BranchQueries });
