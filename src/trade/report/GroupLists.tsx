import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import type { Load } from '#/components/hooks/useLoad';
import { CardView } from '#/components/page/CardView';
import { TabBar } from '#/components/page/TabBar';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { MoreLink } from '#/trade/report/MoreLink';
import { ShortList } from '#/trade/report/ShortList';

interface Props<Row> {
  groups: readonly { key: string; title: string }[];
  /** The key of the open group. */
  group: string;
  onGroup?: (key: string) => void;
  from: Load<readonly Row[]>;
  /** The greatest number of rows. */
  limit: number;
  /** A heading above the rows. */
  heading?: string;
  renderRow: (row: Row) => ReactNode;
  /** Opens the complete list. Absent where all rows are shown. */
  onMore?: () => void;
}

/** The lower half of a report, with the first rows of the open group. */
export function GroupLists<Row extends { key: string }>({
  groups,
  group,
  onGroup,
  from,
  limit,
  heading,
  renderRow,
  onMore,
}: Props<Row>) {
  const rows = <ShortList {...{ from, limit, renderRow, onMore }} />;
  if (groups.length === 1 && heading)
    return (
      <CardView style={styles.card}>
        <View style={[styles.head, styles.single]}>
          <Text size="h1" color="dark" fontWeight="bold" style={styles.shrinks}>
            {heading}
          </Text>
          {onMore && <MoreLink onPress={onMore} />}
        </View>
        {rows}
      </CardView>
    );
  return (
    <CardView style={styles.card}>
      <View style={styles.head}>
        <TabBar
          scrollable
          tabs={groups}
          activeTab={groups.findIndex(({ key }) => key === group)}
          onChange={({ key }) => onGroup?.(key)}
          style={styles.tabs}
        />
        {onMore && (
          <Touchable onPress={onMore} style={styles.more}>
            <Text size="h4" color="primary">
              {$t({ defaultMessage: '查看明细' })}
            </Text>
          </Touchable>
        )}
      </View>
      {heading && (
        <Text size="h2" color="dark" style={styles.heading}>
          {heading}
        </Text>
      )}
      {rows}
    </CardView>
  );
}

const styles = StyleSheet.create({
  card: { margin: whitespace_lg },
  head: { flexDirection: 'row', alignItems: 'center' },
  single: { justifyContent: 'space-between', padding: whitespace_lg },
  tabs: { flex: 1 },
  more: { justifyContent: 'center', minHeight: scaleSize(90), paddingHorizontal: whitespace_lg },
  heading: { paddingHorizontal: whitespace_lg, paddingTop: whitespace },
  shrinks: { flexShrink: 1 },
});
