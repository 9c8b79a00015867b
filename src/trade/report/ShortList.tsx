import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useKeptHeight } from '#/components/hooks/useKeptHeight';
import type { Load } from '#/components/hooks/useLoad';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

/** The usual number of rows in a short list. */
export const SHORT = 10;

interface Props<Row> {
  from: Load<readonly Row[]>;
  renderRow: (row: Row) => ReactNode;
  /** The greatest number of rows. */
  limit: number;
  /** Opens the complete list. Absent where all rows are shown. */
  onMore?: () => void;
}

/** The first rows of a list, or its loading or failed state. */
export function ShortList<Row extends { key: string }>({ from, renderRow, limit, onMore }: Props<Row>) {
  const { data, error, isLoading, reload } = from;
  const kept = useKeptHeight(!!data);
  return (
    <View {...kept}>
      {data?.slice(0, limit).map((row, index) => (
        // The grades of a product have the same key.
        <View key={`${row.key}/${index}`}>{renderRow(row)}</View>
      ))}
      {limit === SHORT && data && data.length >= SHORT && onMore && (
        <Touchable onPress={onMore} style={styles.last}>
          <Text size="sm" color="grey">
            {$t({ defaultMessage: '最多显示10条数据(点击查看更多明细)' })}
          </Text>
        </Touchable>
      )}
      {!data?.length && (
        <View style={styles.place}>
          {data ? (
            <Text size="h3" color="grey">
              {$t({ defaultMessage: '暂无数据' })}
            </Text>
          ) : isLoading ? (
            <ActivityIndicator color={grey_color} aria-label={$t({ defaultMessage: '正在努力加载中...' })} />
          ) : (
            <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  last: { alignItems: 'center', padding: whitespace_lg },
  place: { minHeight: scaleSize(400), alignItems: 'center', justifyContent: 'center', padding: whitespace },
});
