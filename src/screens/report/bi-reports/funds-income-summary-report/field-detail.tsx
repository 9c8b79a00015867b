import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import {
  type BranchMoneyQuery,
  getDataFundsIncomeSummaryDetail,
  missingSum,
} from '#/screens/report/bi-reports/branchMoney';
import { type FundsType, fundsSides } from '#/screens/report/bi-reports/funds-income-summary-report/fundsFigures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { goalText } from '#/trade/report/figureText';
import { ValueRow } from '#/trade/report/ValueRow';

export interface Params {
  /** The name of the branch. */
  title: string;
  type: FundsType;
  /** The branch has an account of its own. */
  hasKey: boolean;
  /** The query for this branch. */
  defaultQuery: BranchMoneyQuery;
}

/** Shows the income or the expenses of a branch by day. */
function FundsByDay({ route }: ScreenProps<Params>) {
  const { type, hasKey, defaultQuery } = route.params;
  const from = useLoad(
    () => getDataFundsIncomeSummaryDetail(defaultQuery).then((report) => report ?? {}),
    [defaultQuery],
  );
  const { name: whole, key, parts } = fundsSides(hasKey)[type];
  const columns = [...parts, { name: $t({ defaultMessage: '{whole}(合计)' }, { whole }), key }];
  return (
    <Page>
      <Loaded from={from}>
        {(report) => (
          <VirtualList
            data={report.content ?? []}
            keyExtractor={({ bizday }, index) => `${bizday} ${index}`}
            renderItem={({ item }) => (
              <ValueRow
                name={item.bizday}
                figures={columns.map((column) => ({
                  name: column.name,
                  value: item[column.key],
                  goal: goalText(column, item),
                }))}
              />
            )}
            ListHeaderComponent={
              <ValueRow
                name={$t({ defaultMessage: '合计' })}
                figures={columns.map(({ name, key: figure }) => ({
                  name,
                  value: report.summary?.[`${figure}Sum`] ?? missingSum(report),
                }))}
              />
            }
            ListEmptyComponent={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}
          />
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/bi-reports/funds-income-summary-report/field-detail',
  component: FundsByDay,
  options: ({ route }) => ({ title: route.params.title }),
});
