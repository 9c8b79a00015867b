import dayjs from 'dayjs';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useRequest } from '#/components/hooks/useRequest';
import { useDayFollowed, useToday } from '#/components/hooks/useToday';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import { type CalendarDay, calendarDays, tileLook } from '#/screens/vio/request-calendar/calendarDays';
import { showLegend } from '#/screens/vio/request-calendar/Legend';
import { MonthChoice } from '#/screens/vio/request-calendar/MonthChoice';
import { weekday } from '#/services/dates/weekday';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { readCalendarOrder } from '#/trade/requisition/calendarOrder';
import { getRequestCalendar, type RequestCalendarEntry } from '#/trade/requisition/requestCalendarService';

const WHOLE_MONTH = 1_000_000_000;
const AUDITED = 3;

async function findDays(month: string, isArrival: boolean): Promise<CalendarDay[]> {
  const entries = await getRequestCalendar({
    dateFrom: dayjs(month).startOf('month').format('YYYY-MM-DD'),
    dateTo: dayjs(month).endOf('month').format('YYYY-MM-DD'),
    branchNumString: String(getSession().user.branchNum),
    dateType: isArrival ? '采购日' : '审核时间',
    stateCodes: AUDITED,
  });
  return calendarDays(entries, isArrival);
}

interface DayProps extends CalendarDay {
  isArrival: boolean;
  onPress: (entry: RequestCalendarEntry) => void;
}

/** Shows a day with a tile for each cycle. */
function DayRow({ day, entries, isArrival, onPress }: DayProps) {
  const isToday = dayjs(day).date() === dayjs().date();
  const color = isToday ? '#fff' : 'dark';
  return (
    <View style={styles.row}>
      <View style={[styles.day, isToday && styles.today]}>
        <Text size="h1" fontWeight="bold" color={color}>
          {dayjs(day).format('DD')}
        </Text>
        <Text size="sm" color={color}>
          {weekday(day)}
        </Text>
      </View>
      <View style={styles.tiles}>
        {entries.map((entry, index) => {
          const look = tileLook(entry, Date.now());
          const other = dayjs(isArrival ? entry.requestDate : entry.requestOrderPurchaseDate).format('MM-DD');
          return (
            <Pressable
              key={index}
              role="button"
              onPress={() => onPress(entry)}
              style={[styles.tile, { backgroundColor: look.background }]}
            >
              <Text color={look.color} numberOfLines={1}>
                {entry.requestBatchName}
              </Text>
              <Text size="sm" color={look.color}>
                {isArrival
                  ? $t({ defaultMessage: '{date}订' }, { date: other })
                  : $t({ defaultMessage: '{date}到' }, { date: other })}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/** Shows the days on which the branch orders from its centre, and on which the goods arrive. */
function RequestCalendar({ navigation }: ScreenProps) {
  const today = useToday();
  const [month, setMonth] = useDayFollowed(today.slice(0, 'YYYY-MM'.length));
  const [isArrival, setArrival] = useState(false);
  useHeaderActions(navigation, [{ title: $t({ defaultMessage: '图例' }), icon: 'tip', onPress: showLegend }]);
  const { branchNum, centerBranchNum: outBranchNum } = useSession(({ user }) => user);
  const { run: begin } = useRequest(readCalendarOrder, {
    onSuccess: (prepared) => navigate('vio/request-calendar/order', prepared),
    onError: console.warn,
  });
  const open = (entry: RequestCalendarEntry) => {
    const { orderFid: id, sendDate, inDate } = entry;
    if (id) navigate('vio/request-orders-new/order', { id, sendDate, inDate });
    else void begin({ requestBatchId: entry.requestBatchId, branchNum, outBranchNum });
  };

  return (
    <DocumentList<CalendarDay>
      navigation={navigation}
      limit={WHOLE_MONTH}
      inputs={[month]}
      fetch={({ tab }) => findDays(month, tab === 'arrival')}
      tabs={[
        { key: 'order', title: $t({ defaultMessage: '订货' }) },
        { key: 'arrival', title: $t({ defaultMessage: '到货' }) },
      ]}
      onTab={(tab) => setArrival(tab === 'arrival')}
      tabsLabel={<MonthChoice value={month} onChange={setMonth} />}
      gap={whitespace_xs}
      keyExtractor={({ day }) => day}
      startsAt={({ day }) => day === today}
      // The marks of the rows change with the day.
      renderItem={(day) => <DayRow key={today} {...day} isArrival={isArrival} onPress={open} />}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: whitespace, padding: whitespace, backgroundColor: '#fff' },
  day: { width: scaleSize(90), alignItems: 'center', alignSelf: 'flex-start', padding: whitespace_xs, borderRadius: 4 },
  today: { backgroundColor: primary_color },
  tiles: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: '3.5%', rowGap: whitespace_sm },
  tile: { width: '31%', alignItems: 'center', padding: whitespace_sm, borderRadius: 4 },
});

export const StackScreen = defineScreen({
  name: 'vio/request-calendar/orders',
  component: RequestCalendar,
  options: { title: $t({ defaultMessage: '要货日历' }) },
});
