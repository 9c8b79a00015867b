import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FilterField } from '#/components/filter/filterField';
import { type DateQueryValue, oneDay, Queries } from '#/components/filter/Queries';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { Footer } from '#/components/page/Footer';
import { Page } from '#/components/page/Page';
import { usersBranch } from '#/components/picker/optionPickers';
import { ReportBranchChip } from '#/components/picker/ReportBranchChip';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import {
  type BasketMove,
  type BasketReport,
  type BasketTab,
  getBasketSOrder,
  totalsOf,
} from '#/screens/wms/basket-statistics/basketStatistics';
import { MoveCard } from '#/screens/wms/basket-statistics/MoveCard';
import { paging, WHOLE_LIST } from '#/services/http/paging';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mapItemWithId } from '#/trade/warehouse/warehouse';

interface Filter {
  inputOrOutput: '全部' | '进项' | '出项';
  filterAntiCopyOrder: boolean;
}

const fields = (tab: BasketTab): FilterField<Filter>[] => {
  const direction: FilterField<Filter> = {
    key: 'inputOrOutput',
    type: 'radio',
    label: $t({ defaultMessage: '进出项' }),
    group: [
      { value: '全部', label: $t({ defaultMessage: '全部' }) },
      { value: '进项', label: $t({ defaultMessage: '进项' }) },
      { value: '出项', label: $t({ defaultMessage: '出项' }) },
    ],
  };
  const label = $t({ defaultMessage: '过滤冲红单据' });
  const withoutReversed: FilterField<Filter> = {
    key: 'filterAntiCopyOrder',
    label,
    render: ({ filterAntiCopyOrder }, change) => (
      <SwitchBtn aria-label={label} value={filterAntiCopyOrder} onValueChange={change} />
    ),
  };
  return tab === 'detail' ? [direction, withoutReversed] : [direction];
};

interface Answer {
  tab: BasketTab;
  report?: BasketReport;
}

/** Shows the baskets that a branch has lent and got back. */
function BasketStatistics({ navigation }: ScreenProps) {
  const [branch, setBranch] = useState(usersBranch);
  const [period, setPeriod] = useState<DateQueryValue>(oneDay);
  const [tab, setTab] = useState<BasketTab>('summary');

  const fetch = async ({ page, limit, keywords, filter, ...query }: DocumentQuery<Filter>): Promise<Answer> => {
    const asked = query.tab as BasketTab;
    const { inputOrOutput, filterAntiCopyOrder } = filter;
    const report = await getBasketSOrder[asked]({
      ...paging(page, limit),
      keyWord: keywords,
      systemBookCode: getSession().user.bookCode,
      dateFrom: `${period.start} 00:00:00`,
      dateTo: `${period.end} 23:59:59`,
      dcBranchNum: branch.value,
      inputOrOutput: inputOrOutput === '全部' ? undefined : inputOrOutput,
      filterAntiCopyOrder: asked === 'detail' ? filterAntiCopyOrder : undefined,
    });
    return { tab: asked, report };
  };

  return (
    <Page>
      <Queries
        onChange={setPeriod}
        other={
          <ReportBranchChip value={[branch]} multiple={false} onChange={([chosen]) => chosen && setBranch(chosen)} />
        }
      />
      <DocumentList<BasketMove & { _id: string }, Filter, Answer>
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入容器名称、代码' }) }}
        tabs={[
          { key: 'summary', title: $t({ defaultMessage: '汇总' }) },
          { key: 'detail', title: $t({ defaultMessage: '明细' }) },
        ]}
        onTab={(key) => setTab(key as BasketTab)}
        filter={{ defaultValue: { inputOrOutput: '全部', filterAntiCopyOrder: true }, data: fields(tab) }}
        inputs={[branch, period]}
        fetch={fetch}
        rowsOf={({ report }) => (report?.items ?? []).map((move) => mapItemWithId(move))}
        limit={WHOLE_LIST}
        keyExtractor={({ _id }) => _id}
        renderItem={(move) => <MoveCard tab={tab} move={move} />}
        footer={(answer) => answer?.report && <Totals tab={answer.tab} report={answer.report} />}
      />
    </Page>
  );
}

const Totals = ({ tab, report }: { tab: BasketTab; report: BasketReport }) => (
  <Footer>
    <View style={styles.totals}>
      {totalsOf(tab, report).map(([label, value]) => (
        <Text key={label} size="h4" color="dark" style={styles.total}>
          {label}
          {value}
        </Text>
      ))}
    </View>
  </Footer>
);

const styles = StyleSheet.create({
  totals: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
  },
  total: { width: '50%' },
});

export const StackScreen = defineScreen({
  name: 'wms/basket-statistics/list',
  component: BasketStatistics,
  options: { title: $t({ defaultMessage: '筐借还统计' }) },
});
