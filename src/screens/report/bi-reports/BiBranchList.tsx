import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Queries } from '#/components/filter/Queries';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { BiBranchCard, type BranchCardLine } from '#/screens/report/bi-reports/BiBranchCard';
import { type BiSummary, BiSummaryCard } from '#/screens/report/bi-reports/BiSummaryCard';
import {
  type BranchMoney,
  type BranchMoneyQuery,
  type ChangingFigure,
  getBranchMoney,
  type MoneyTotals,
  missingSum,
  moneyQuery,
} from '#/screens/report/bi-reports/branchMoney';
import { $t } from '#/services/text/intl';
import { Explanation } from '#/trade/report/DataTable';
import { getDefaultReportParams, type ReportValue } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';

/** The branches of one card. */
export interface BranchMoneyGroup {
  key: string;
  branches: readonly BranchMoney[];
  /** The card that contains the branches. Without it each branch has a card of its own. */
  card?: { name: string | undefined; amount: ReportValue; lines: readonly BranchCardLine[] };
}

interface Props {
  /** The heading of the list. */
  title: string;
  /** The formulas of the figures, one a line, shown by the mark beside the heading. */
  formulas: readonly string[];
  summary: (totals: MoneyTotals) => BiSummary;
  /** Returns the figure beside the name of a branch, and the content of its opened card. */
  card: (branch: BranchMoney, asked: BranchMoneyQuery) => { amount: ChangingFigure; lines?: readonly BranchCardLine[] };
  groups?: (branches: readonly BranchMoney[], totals: MoneyTotals) => readonly BranchMoneyGroup[];
  /** Shown at the right end of the summary's heading. */
  extra?: ReactNode;
}

type Row = { key: string } & (
  | { group: NonNullable<BranchMoneyGroup['card']> }
  | { branch: BranchMoney; rank: number; isInGroup: boolean }
);

/** Returns the cards in their order, without those inside a closed card. */
const rowsOf = (groups: readonly BranchMoneyGroup[], open: readonly string[]): Row[] =>
  groups.flatMap(({ key, card, branches }) => {
    const own = branches.map((branch, index) => ({
      key: `branch ${branch.branchNum}`,
      branch,
      rank: index + 1,
      isInGroup: !!card,
    }));
    if (!card) return own;
    const head = { key: `group ${key}`, group: card };
    return open.includes(head.key) ? [head, ...own] : [head];
  });

/** Shows the money of the chosen branches, in total and with a card for each. */
export function BiBranchList({ title, formulas, summary, card, groups, extra }: Props) {
  const [query, setQuery] = useState(getDefaultReportParams);
  // Kept here, because cards outside the visible part are removed and would lose this state.
  const [open, setOpen] = useState<readonly string[]>([]);
  const asked = moneyQuery(query);
  const from = useAnswer({ query, asked }, (question) => getBranchMoney(question.asked).then((report) => report ?? {}));
  const toggle = (key: string) => setOpen(open.includes(key) ? open.filter((each) => each !== key) : [...open, key]);

  const drawRow = ({ item }: { item: Row }) => {
    const look = { isOpen: open.includes(item.key), onToggle: () => toggle(item.key) };
    if ('group' in item) return <BiBranchCard {...item.group} {...look} />;
    const { branch, rank, isInGroup } = item;
    const { amount, lines } = card(branch, asked);
    const changes = { previous: branch[`${amount}MoMRate`], yearBefore: branch[`${amount}YoYRate`] };
    return (
      <View style={isInGroup && styles.inside}>
        <BiBranchCard
          rank={rank}
          name={branch.branchName}
          amount={branch[amount]}
          changes={changes}
          lines={lines}
          {...look}
        />
      </View>
    );
  };
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <Loaded from={from}>
        {(report) => {
          const [branches, totals] = [report.content ?? [], report.summary ?? {}];
          return (
            <VirtualList
              data={rowsOf(groups?.(branches, totals) ?? [{ key: '', branches }], open)}
              keyExtractor={({ key }) => key}
              extraData={[open, card]}
              renderItem={drawRow}
              ListHeaderComponent={
                <View style={styles.header}>
                  <BiSummaryCard summary={summary(totals)} missing={missingSum(report)} extra={extra} />
                  <View style={styles.heading}>
                    <Text role="heading" size="h1" color="dark" fontWeight="bold">
                      {title}
                    </Text>
                    <Explanation text={formulas.join('\n')} />
                  </View>
                </View>
              }
              ListEmptyComponent={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}
              contentContainerStyle={styles.list}
            />
          );
        }}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { padding: whitespace_lg, gap: whitespace },
  header: { gap: whitespace_lg },
  inside: { marginLeft: whitespace_lg },
  heading: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
});
