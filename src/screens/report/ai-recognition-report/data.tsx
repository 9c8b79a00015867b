import dayjs from 'dayjs';
import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import {
  CHANNELS,
  findTerminals,
  recognitionColumns,
  recognitionRight,
} from '#/screens/report/ai-recognition-report/recognition';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { RankedQuestion } from '#/trade/report/loadTable';
import { RankedList } from '#/trade/report/RankedList';
import { withReportRight } from '#/trade/report/ReportRight';
import type { GroupRow, QueryBar, ReportFilter } from '#/trade/report/report';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { sortedRows } from '#/trade/report/whole';

const OneBranchBar: QueryBar = (props) => <Queries.Branch {...props} multiple={false} />;

const channelFilter = (): ReportFilter => ({
  key: 'pos_ai_channel',
  label: $t({ defaultMessage: '查询范围' }),
  type: 'radio',
  group: CHANNELS.map((channel) => ({ label: channel, value: channel })),
});

/** All terminals come at once, in no order. */
async function load({ query, params, sort, page }: RankedQuestion): Promise<GroupRow[]> {
  if (page && page.page > 1) return [];
  const terminals = await findTerminals(query, String(params?.pos_ai_channel));
  const rows = terminals.map(({ pos_machine, pos_ai_serial_num, ...values }) => ({
    key: String(pos_ai_serial_num),
    label: pos_machine?.pos_machine_name ?? '',
    values,
  }));
  return sortedRows(rows, sort);
}

/** How well the scales at the tills of a branch recognise goods. */
function Recognition({ navigation }: ScreenProps) {
  const [query, setQuery] = useState<ReportQuery>(() => ({
    ...getDefaultReportParams({ multiBranch: false }),
    start: dayjs().subtract(1, 'day').format('YYYY-MM-DD'),
    type: '自定义',
  }));
  const { sent, panel } = useReportFilter({
    navigation,
    filters: [channelFilter()],
    values: { pos_ai_channel: CHANNELS[0] },
  });
  return (
    <>
      <RankedList
        report=""
        query={query}
        onQuery={setQuery}
        bar={OneBranchBar}
        columns={recognitionColumns()}
        params={sent}
        groups={[{ key: 'terminal', title: $t({ defaultMessage: '终端明细' }), primaryKey: '', labelKey: '' }]}
        compares
        rows={{ comparison: false }}
        load={load}
        onPress={({ key, label }) =>
          navigation.navigate('report/ai-recognition-report/detail', { ...query, ...sent, data: { key, label } })
        }
      />
      {panel}
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'report/ai-recognition-report/data',
  component: withReportRight(recognitionRight, Recognition),
  options: () => ({ title: $t({ defaultMessage: 'AI识别分析' }) }),
});
