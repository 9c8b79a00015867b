import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';
import type { Load } from '#/components/hooks/useLoad';
import { CardView } from '#/components/page/CardView';
import { LoadFailure } from '#/components/page/LoadFailure';
import { TabBar } from '#/components/page/TabBar';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';
import type { GroupRow } from '#/trade/report/report';

/** The rows that a short list holds. */
export const SHORT = 10;

interface Props<Row> {
  groups: readonly { key: string; title: string }[];
  /** The key of the open one. */
  group: string;
  onGroup: (key: string) => void;
  from: Load<readonly Row[]>;
  /** Stands above the rows. */
  heading?: string;
  renderRow: (row: Row, index: number) => ReactNode;
  /** Opens the whole list; absent where all rows are shown. */
  onMore?: () => void;
}

/** The lower half of a report: the first rows of the open group. */
export function GroupLists<Row extends Pick<GroupRow, 'key'>>({
  groups,
  group,
  onGroup,
  from: { data, error, isLoading, reload },
  heading,
  renderRow,
  onMore,
}: Props<Row>) {
  return (
    <CardView style={styles.card}>
      <View style={styles.head}>
        <TabBar
          scrollable
          tabs={groups}
          activeTab={groups.findIndex(({ key }) => key === group)}
          onChange={({ key }) => onGroup(key)}
          style={styles.tabs}
        />
        {onMore && (
          <Pressable role="button" onPress={onMore} style={({ pressed }) => [styles.more, pressed && styles.pressed]}>
            <Text size="h4" color="primary">
              {$t({ defaultMessage: '查看明细' })}
            </Text>
          </Pressable>
        )}
      </View>
      {heading && (
        <Text size="h2" color="dark" style={styles.heading}>
          {heading}
        </Text>
      )}
      {data?.map((row, index) => (
        <View key={row.key}>{renderRow(row, index)}</View>
      ))}
      {data && data.length >= SHORT && onMore && (
        <Pressable role="button" onPress={onMore} style={({ pressed }) => [styles.last, pressed && styles.pressed]}>
          <Text size="sm" color="grey">
            {$t({ defaultMessage: '最多显示10条数据(点击查看更多明细)' })}
          </Text>
        </Pressable>
      )}
      {data?.length === 0 && (
        <View style={styles.place}>
          <Text size="h3" color="grey">
            {$t({ defaultMessage: '暂无数据' })}
          </Text>
        </View>
      )}
      {!data && (
        <View style={styles.place}>
          {isLoading ? (
            <ActivityIndicator color={grey_color} aria-label={$t({ defaultMessage: '正在努力加载中...' })} />
          ) : (
            <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />
          )}
        </View>
      )}
    </CardView>
  );
}

const styles = StyleSheet.create({
  card: { margin: whitespace_lg },
  head: { flexDirection: 'row', alignItems: 'center' },
  tabs: { flex: 1 },
  more: { justifyContent: 'center', minHeight: scaleSize(90), paddingHorizontal: whitespace_lg },
  pressed: { opacity: 0.6 },
  heading: { paddingHorizontal: whitespace_lg, paddingTop: whitespace },
  last: { alignItems: 'center', padding: whitespace_lg },
  place: { minHeight: scaleSize(400), justifyContent: 'center', padding: whitespace },
});
