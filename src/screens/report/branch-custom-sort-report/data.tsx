import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Queries } from '#/components/filter/Queries';
import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { ShadowCard } from '#/components/page/ShadowCard';
import { usePicker } from '#/components/picker/usePicker';
import { Icon } from '#/components/text/Icon';
import { Place } from '#/components/text/Place';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { dark_color, font_size_h1, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import {
  type BlockSearchResult,
  type BranchRank,
  getDataBlockBranchSummary,
} from '#/trade/report/dashboard/dataBlocks';
import { foundName } from '#/trade/report/dashboard/foundBlocks';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';
import { pickBlock } from '#/trade/report/dashboard/openDashboard';
import { periodForm } from '#/trade/report/dashboard/periodForm';
import { branchLabel } from '#/trade/report/groups';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { keepView, useStoredView } from '#/trade/report/useStoredView';

const STORAGE = 'analysis_sort_storage_key';
const USUAL = 1;

/** Returns the last chosen figure, or the sales, if the user may see them. */
function blockOf(stored: Partial<BlockSearchResult>): { block?: BlockSearchResult } {
  if (stored.dataBlockKey && dataBlockMap.has(stored.dataBlockKey)) return { block: stored as BlockSearchResult };
  if (!dataBlockMap.has(USUAL)) return {};
  return { block: { dataBlockKey: USUAL, dataBlockName: $t({ defaultMessage: '销售额' }) } };
}

const rankLabel = (type: ReportQuery['type']): string =>
  ({
    日: $t({ defaultMessage: '昨日排名' }),
    周: $t({ defaultMessage: '上周排名' }),
    月: $t({ defaultMessage: '上月排名' }),
  })[type as string] ?? $t({ defaultMessage: '上周期排名' });

/** Ranks the branches by a chosen figure, with their ranks in the period before. */
function BranchRanking() {
  const remembered = useStoredView(STORAGE, blockOf);
  const [chosen, setChosen] = useState<BlockSearchResult>();
  const [query, setQuery] = useState(getDefaultReportParams);
  const block = chosen ?? remembered?.block;
  const found = useLoad(async () => {
    if (!block) return [];
    const { dataBlockKey, categoryCode, itemNum } = block;
    const form = { ...periodForm(query, dataBlockKey), categoryCode, itemNum };
    return getDataBlockBranchSummary({ ...form, queryRank: true, queryMonth: true });
  }, [block, query]);

  const pick = usePicker(pickBlock, (picked) => {
    setChosen(picked);
    // Clears the fields of the previous figure, which the new one may lack.
    keepView(STORAGE, { name: undefined, categoryCode: undefined, itemNum: undefined, ...picked });
  });

  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <Pressable role="button" onPress={() => void pick()} style={styles.field}>
        <Icon name="search" size={font_size_h1} color={dark_color} />
        <Text size="h4" color={block ? 'dark' : 'light'} style={styles.shrinks}>
          {block ? foundName(block) : $t({ defaultMessage: '请选择数据卡片' })}
        </Text>
      </Pressable>
      <Loaded from={found}>
        {(ranks) => (
          <VirtualList
            data={ranks}
            extraData={query}
            keyExtractor={({ branchNum }) => String(branchNum)}
            ListEmptyComponent={<NoData />}
            renderItem={({ item, index }) => (
              <Rank rank={item} index={index} before={rankLabel(query.type)} title={block ? foundName(block) : ''} />
            )}
          />
        )}
      </Loaded>
    </Page>
  );
}

interface RankProps {
  rank: BranchRank;
  index: number;
  before: string;
  title: string;
}

function Rank({ rank, index, before, title }: RankProps) {
  const { branchName, outBranchName, compareRank, dataBlockIntValue, dataBlockValue } = rank;
  const figures = [
    [before, String(compareRank ?? '')],
    [title, formatNumberWithCommas(dataBlockIntValue || dataBlockValue || 0)],
  ];
  return (
    <ShadowCard>
      <View style={styles.row}>
        <Place rank={index + 1} size={44} />
        <Text size="h1" color="dark" style={styles.name}>
          {branchLabel(branchName, { outBranchName })}
        </Text>
      </View>
      <View style={styles.row}>
        {figures.map(([label, text]) => (
          <View key={label} style={styles.name}>
            <Text size="h4" color="light">
              {label}
            </Text>
            <Text size="h4" color="dark">
              {text}
            </Text>
          </View>
        ))}
      </View>
    </ShadowCard>
  );
}

const styles = StyleSheet.create({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    height: scaleSize(60),
    marginHorizontal: whitespace_lg,
    marginTop: whitespace,
    paddingHorizontal: whitespace,
    borderRadius: scaleSize(30),
    backgroundColor: '#fff',
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace, paddingVertical: whitespace / 2 },
  name: { flex: 1 },
  shrinks: { flexShrink: 1 },
});

export const StackScreen = defineScreen({
  name: 'report/branch-custom-sort-report/data',
  component: BranchRanking,
  options: { title: $t({ defaultMessage: '门店自定义排名' }) },
});
