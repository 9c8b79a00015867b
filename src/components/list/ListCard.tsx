import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { List } from '#/components/list/List';
import { CardView } from '#/components/page/CardView';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props<T> {
  data: readonly T[];
  title?: string;
  /** Drawn at the right end of the title. */
  headerRight?: ReactNode;
  renderItem: (entry: { item: T; index: number }) => ReactNode;
}

/** A short list in a card of its own, such as a ranking. @public */
export function ListCard<T>({ data, title, headerRight, renderItem }: Props<T>) {
  return (
    <CardView>
      <View style={styles.header}>
        <Text role="heading" size="h1" color="dark" style={styles.title}>
          {title}
        </Text>
        {headerRight}
      </View>
      {data.length > 0 ? (
        <List>
          {data.map((item, index) => (
            <Fragment key={index}>{renderItem({ item, index })}</Fragment>
          ))}
        </List>
      ) : (
        <View style={styles.empty}>
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '暂无数据' })}
          </Text>
        </View>
      )}
    </CardView>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
    padding: whitespace_lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  title: { flexShrink: 1 },
  empty: { height: scaleSize(400), alignItems: 'center', justifyContent: 'center' },
});
