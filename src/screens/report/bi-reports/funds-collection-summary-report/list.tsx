import { ScrollView } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { type BranchMoneyQuery, getDataCustomerAnalysisDetail } from '#/screens/report/bi-reports/branchMoney';
import {
  type ClearedMoney,
  clearingStatement,
} from '#/screens/report/bi-reports/funds-collection-summary-report/clearing';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { amountText } from '#/trade/report/figureText';
import { type StatementLine, StatementTable } from '#/trade/report/StatementTable';

export interface Params {
  /** The query for this branch. */
  defaultQuery: BranchMoneyQuery;
}

const titles = () => ({
  direct: $t({ defaultMessage: '(项目)直接清分' }),
  indirect: $t({ defaultMessage: '(项目)间接清分' }),
  subsidy: $t({ defaultMessage: '补贴' }),
});

const line = (name: string, [due, received, difference]: ClearedMoney): StatementLine => ({
  name,
  cells: [due, received, difference].map((money) => amountText(money)),
});

/** Shows the takings of a branch by way to pay and kind of clearing. */
function Clearing({ route }: ScreenProps<Params>) {
  const { defaultQuery } = route.params;
  const from = useLoad(() => getDataCustomerAnalysisDetail(defaultQuery), [defaultQuery]);
  const columns = [
    $t({ defaultMessage: '应收金额' }),
    $t({ defaultMessage: '实收金额' }),
    $t({ defaultMessage: '差异' }),
  ];
  return (
    <Page>
      <Loaded from={from} empty={<NoData text={$t({ defaultMessage: '暂无数据' })} />}>
        {(items) => {
          const { sections, total } = clearingStatement(items);
          return (
            <ScrollView>
              <StatementTable
                sections={sections.map(({ kind, lines, subtotal }) => ({
                  heads: { name: titles()[kind], cells: columns },
                  lines: lines.map(({ name, money }) => line(name, money)),
                  subtotal: line($t({ defaultMessage: '小计' }), subtotal),
                }))}
                total={line($t({ defaultMessage: '合计' }), total)}
              />
            </ScrollView>
          );
        }}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/bi-reports/funds-collection-summary-report/list',
  component: Clearing,
  options: { title: $t({ defaultMessage: '应收-扣款明细' }) },
});
