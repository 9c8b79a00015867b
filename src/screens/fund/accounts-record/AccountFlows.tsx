import dayjs from 'dayjs';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { DateTab } from '#/components/filter/DateTab';
import { type DateQueryValue, oneDay, Queries } from '#/components/filter/Queries';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useRequest } from '#/components/hooks/useRequest';
import { useSteady } from '#/components/hooks/useSteady';
import { useNewDay, useToday } from '#/components/hooks/useToday';
import type { PageQuery } from '#/components/list/loadedPages';
import { Page } from '#/components/page/Page';
import { toolbarStyles } from '#/components/theme/toolbarStyles';
import { DocumentList } from '#/documents/DocumentList';
import { BalanceCard, DayTotals, useAvailableBalance } from '#/screens/fund/accounts-record/Balances';
import type { FlowSummary } from '#/services/fund/fundFlowService';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { channelOf } from '#/trade/fund/flow/channels';
import { DayField } from '#/trade/fund/flow/DayField';
import { FlowKinds } from '#/trade/fund/flow/FlowKinds';
import { DayHeading, FlowRow } from '#/trade/fund/flow/FlowRow';
import type { Channel, FlowTotal } from '#/trade/fund/flow/flow';
import { ORDER_TYPES } from '#/trade/fund/flow/flowTypes';
import { HistoryDetail } from '#/trade/fund/flow/HistoryDetail';
import { findHistory, type HistoryRow, historyRows } from '#/trade/fund/flow/history';
import { historyPeriod } from '#/trade/fund/flow/historyPeriod';
import { openFlow } from '#/trade/fund/flow/openFlow';

type Tab = 'own' | 'history';

interface Answer {
  rows: readonly HistoryRow[];
  /** The request that the sums belong to. */
  asked: readonly unknown[];
  totals?: readonly FlowTotal[];
  summary?: FlowSummary;
}

const dayBefore = (days: number): string => dayjs().subtract(days, 'day').format('YYYY-MM-DD');
/** The first period of a tab. The channel knows today's flows, the history ends yesterday. */
const firstPeriod = (tab: Tab): DateQueryValue => oneDay(dayBefore(tab === 'own' ? 0 : 1));

const ALL = '全部';
const kindsOf = (channel: Channel, tab: Tab): readonly string[] =>
  (tab === 'own' ? channel.kinds : channel.history?.kinds && [ALL, ...ORDER_TYPES]) || [];

interface PeriodProps {
  channel: Channel;
  tab: Tab;
  period: DateQueryValue;
  onChange: (period: DateQueryValue) => void;
  head: ReactNode;
}

/** Lets the user choose a period that the channel supports: a range, a day, or only today and yesterday. */
function PeriodBar({ channel, tab, period, onChange, head }: PeriodProps) {
  const { asks, history, span, months } = channel;
  const today = dayjs(useToday());
  if (tab === 'history' || asks === 'range') {
    const endsYesterday = tab === 'history' && history?.breakdown;
    const isWhole = period.type === '周' || period.type === '月';
    const earliest = months ? today.subtract(months, 'month').toDate() : undefined;
    return (
      <Queries
        value={period}
        onChange={onChange}
        other={head}
        timeSpan={span}
        startMinDate={earliest}
        endMinDate={earliest}
        endMaxDate={endsYesterday && !isWhole ? today.subtract(1, 'day').toDate() : undefined}
        daysOf={endsYesterday ? historyPeriod : undefined}
      />
    );
  }
  return (
    <View style={toolbarStyles.toolbar}>
      <View style={toolbarStyles.slot}>{head}</View>
      {asks === 'day' ? (
        <DayField value={period.start} onChange={(day) => onChange(oneDay(day))} />
      ) : (
        <DateTab
          tabs={[
            { name: $t({ defaultMessage: '今日' }), value: '0' },
            { name: $t({ defaultMessage: '昨日' }), value: '1' },
          ]}
          onPress={({ value }) => onChange(oneDay(dayBefore(Number(value))))}
        />
      )}
    </View>
  );
}

interface Props {
  navigation: ScreenNavigation;
  /** The id of the fund account. */
  account: string;
  channelName: string;
  /** Shows the account in the green bar, and lets the user choose another one. */
  head: ReactNode;
}

/** Shows the flows of one account, from its payment channel and from the fund server's history. */
export function AccountFlows({ navigation, account, channelName, head }: Props) {
  const app_id = useSession(({ user }) => user.appId);
  const channel = channelOf(channelName);
  const { own, history } = channel;
  const [tab, setTab] = useState<Tab>(own ? 'own' : 'history');
  const [period, setPeriod] = useState(() => firstPeriod(tab));
  const kinds = kindsOf(channel, tab);
  const [kind, setKind] = useState(kinds[0]);
  const balance = useAvailableBalance(account);
  const { run: open } = useRequest(openFlow);
  const { start, end } = period;
  const asked = useSteady([start, end, kind]);
  const isHistory = tab === 'history';
  const limit = (isHistory ? history : own)!.limit;

  useNewDay((passed) => {
    const later = oneDay(dayjs(start).add(passed, 'day').format('YYYY-MM-DD'));
    const isNamed = !isHistory && channel.asks === 'todayOrYesterday';
    // Another day, which the user has chosen by its date, stays.
    if (isNamed || (period.type === '日' && later.start === firstPeriod(tab).start)) setPeriod(later);
  });
  const openTab = (next: Tab) => {
    setTab(next);
    setPeriod(firstPeriod(next));
    setKind(kindsOf(channel, next)[0]);
  };
  const download = () =>
    navigation.navigate('fund/accounts-record/download-bill', { channelName, outSubId: account, date: period });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '账单下载' }), onPress: download, disabled: !isHistory || !own },
  ]);

  const fetch = async ({ page }: PageQuery): Promise<Answer> => {
    // The balance first loads by itself, so only a known one is read again.
    if (page === 1 && balance.data !== undefined) void balance.reload();
    const question = { app_id, out_sub_id: account, page, limit, start, end, kind: kind === ALL ? undefined : kind };
    if (!isHistory) {
      const { flows, totals } = await own!.fetch(question);
      return { rows: flows, totals, asked };
    }
    const { content, summary } = await findHistory(question);
    return { rows: historyRows(content, 'list'), summary, asked };
  };

  const size = channel.balance[tab];
  /** Returns the figures of the latest answer above the rows. */
  const figures = ({ totals, summary = {} }: Partial<Answer> = {}) => (
    <View>
      {size && (
        <BalanceCard
          account={account}
          balance={balance}
          isLarge={size === 'large'}
          summary={isHistory ? summary : undefined}
        />
      )}
      {!isHistory && totals && <DayTotals account={account} day={start} totals={totals} />}
      <FlowKinds kinds={kinds} chosen={kind} onChange={setKind} />
      {isHistory && history?.breakdown && (
        <HistoryDetail
          app_id={app_id}
          out_sub_id={account}
          date_from={`${start} 00:00:00`}
          date_to={`${end} 23:59:59`}
          summary={summary}
        />
      )}
    </View>
  );
  return (
    <Page>
      <PeriodBar key={tab} channel={channel} tab={tab} period={period} onChange={setPeriod} head={head} />
      <DocumentList<HistoryRow, object, Answer>
        navigation={navigation}
        gap={0}
        limit={limit}
        tabs={
          own && history
            ? [
                { key: 'own', title: $t({ defaultMessage: '渠道流水' }) },
                { key: 'history', title: $t({ defaultMessage: '历史流水' }) },
              ]
            : undefined
        }
        onTab={(key) => openTab(key as Tab)}
        inputs={[asked]}
        fetch={fetch}
        rowsOf={({ rows }) => rows}
        keyExtractor={({ key }) => key}
        bar={(answer) => figures(answer?.asked === asked ? answer : undefined)}
        renderItem={(row) =>
          'day' in row ? <DayHeading day={row.day} /> : <FlowRow flow={row} onOpen={(record) => void open(record)} />
        }
      />
    </Page>
  );
}
