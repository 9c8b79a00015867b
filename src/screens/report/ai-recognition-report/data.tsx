import dayjs from 'dayjs';
import {
  CHANNELS,
  findTerminals,
  type RecognitionFilters,
  recognitionColumns,
} from '#/screens/report/ai-recognition-report/recognition';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { GroupRow, ReportFilter, ReportGroup, RowsQuestion, ShownReport } from '#/trade/report/report';
import { wholeList } from '#/trade/report/whole';

const filters = (): ReportFilter<RecognitionFilters>[] => [
  {
    key: 'pos_ai_channel',
    label: $t({ defaultMessage: '查询范围' }),
    type: 'radio',
    group: CHANNELS.map((channel) => ({ label: channel, value: channel })),
  },
];

async function loadTerminals({ query, filters }: RowsQuestion): Promise<GroupRow[]> {
  const terminals = await findTerminals(query, filters);
  return terminals.map(({ pos_machine, pos_ai_serial_num, ...values }) => ({
    key: String(pos_ai_serial_num),
    label: pos_machine?.pos_machine_name ?? '',
    values,
  }));
}

/** Shows how well the scales at the tills of a branch recognise goods. */
function Recognition(props: ScreenProps<Partial<ShownReport>>) {
  const byTerminal: ReportGroup = {
    key: 'terminal',
    title: $t({ defaultMessage: '终端明细' }),
    primaryKey: '',
    labelKey: '',
    onPress: ({ key, label }, { otherParams, start, end, type, branches }) =>
      props.navigation.navigate('report/ai-recognition-report/detail', {
        ...{ start, end, type, branches, ...otherParams },
        data: { key, label },
      }),
  };
  return (
    <DetailScreen
      {...props}
      report={{
        name: 'ai-recognition-report',
        columns: recognitionColumns(),
        groups: [byTerminal],
        filters: filters(),
        filterValues: { pos_ai_channel: CHANNELS[0] },
        keepsView: false,
        loadRows: wholeList(loadTerminals),
      }}
      query={{ start: dayjs().subtract(1, 'day').format('YYYY-MM-DD'), type: '自定义', sort: 'allc' }}
      multiBranch={false}
      hasFields={false}
      rows={{ comparison: false }}
    />
  );
}

export const StackScreen = defineScreen<Partial<ShownReport>>({
  name: 'report/ai-recognition-report/data',
  component: Recognition,
  options: { title: $t({ defaultMessage: 'AI识别分析' }) },
});
