import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import type { FilterField } from '#/components/filter/filterField';
import { useFilter } from '#/components/hooks/useFilter';
import { useToday } from '#/components/hooks/useToday';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_sm } from '#/components/theme/themeTokens';
import {
  dateGroups,
  operationPeriod,
  type PeriodGroup,
} from '#/screens/report/branch-operation-report/operationPeriod';
import { daysText } from '#/services/dates/periods';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Dated {
  date: PeriodGroup;
}

/**
 * Returns the period of a screen, with the panel that chooses it together with the screen's own filters. Days before
 * the earliest one that the user may see aren't offered.
 */
export function useOperationPeriod<Values extends Dated>(start: Values, filters: readonly FilterField<Values>[] = []) {
  const { dateFrom = '' } = getSession().user;
  const today = dayjs(useToday());
  const groups = dateGroups().filter(({ value }) => operationPeriod(value, today).now.start >= dateFrom.slice(0, 10));
  const date: FilterField<Values> = {
    key: 'date',
    label: $t({ defaultMessage: '日期' }),
    type: 'radio',
    group: groups,
  };
  const { state, modal, toggleModal } = useFilter<Values>({
    // "重置" clears the filters together with the period. Without filters the period stays.
    defaultValue: filters.length ? start : ({} as Values),
    initialValue: start,
    keepsRest: true,
    data: [date, ...filters],
  });
  const period = operationPeriod(state.date, today);
  const { now, before } = period;
  return {
    period,
    values: state,
    /** Opens and closes the panel. */
    toggle: toggleModal,
    /** Shows the days of the figures, and the compared ones. */
    bar: (
      <View style={styles.bar}>
        <Text size="h4" color="dark" fontWeight="bold">
          {dateGroups().find(({ value }) => value === state.date)?.label}
        </Text>
        <Text size="h4" color="grey">
          {`${daysText([now.start, now.end])}  ${$t({ defaultMessage: '上期：' })}${daysText([before.start, before.end])}`}
        </Text>
      </View>
    ),
    /** The last child of the screen's body. */
    panel: modal,
  };
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace_sm,
    backgroundColor: '#fff',
  },
});
