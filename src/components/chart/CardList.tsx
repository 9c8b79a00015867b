import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useKeptHeight } from '#/components/hooks/useKeptHeight';
import { CardView } from '#/components/page/CardView';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, grey_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props<Item> {
  /** Absent while it loads. */
  data: readonly Item[] | undefined;
  title: string;
  renderItem: (item: Item, index: number) => ReactNode;
  headerRight?: ReactNode;
}

/** A short list beside charts. */
export function CardList<Item>({ data, title, renderItem, headerRight }: Props<Item>) {
  const kept = useKeptHeight(!!data);
  return (
    <CardView>
      <View style={styles.header}>
        <Text size="h1" color="dark" fontWeight="bold" style={styles.shrinks}>
          {title}
        </Text>
        {headerRight}
      </View>
      <View {...kept}>
        {data?.map(renderItem)}
        {!data?.length && (
          <View style={styles.empty}>
            {data ? (
              <Text color="light">{$t({ defaultMessage: '暂无数据' })}</Text>
            ) : (
              <ActivityIndicator color={grey_color} aria-label={$t({ defaultMessage: '正在努力加载中...' })} />
            )}
          </View>
        )}
      </View>
    </CardView>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    padding: whitespace_lg,
    paddingBottom: whitespace,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  empty: { height: scaleSize(400), alignItems: 'center', justifyContent: 'center' },
  shrinks: { flexShrink: 1 },
});
