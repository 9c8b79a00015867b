import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardView } from '#/components/page/CardView';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props<Item> {
  data: readonly Item[];
  title: string;
  renderItem: (item: Item, index: number) => ReactNode;
  headerRight?: ReactNode;
}

/** A short list beside charts. */
export const CardList = <Item,>({ data, title, renderItem, headerRight }: Props<Item>) => (
  <CardView>
    <View style={styles.header}>
      <Text size="h1" color="dark" fontWeight="bold">
        {title}
      </Text>
      {headerRight}
    </View>
    {data.length > 0 ? (
      data.map(renderItem)
    ) : (
      <View style={styles.empty}>
        <Text color="light">{$t({ defaultMessage: '暂无数据' })}</Text>
      </View>
    )}
  </CardView>
);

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
});
