import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { SwipeRow } from '#/components/list/SwipeRow';
import { asText } from '#/components/text/asText';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import type { GoodsImage } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { askForTags, type PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';

interface TagRowProps {
  name: string;
  images?: readonly GoodsImage[];
  /** The number of tags, or the control that changes it. */
  extra: ReactNode;
  onPress?: () => void;
}

/** The tags of one product. */
export const TagRow = ({ name, images, extra, onPress }: TagRowProps) => (
  <View style={styles.row}>
    <Touchable role={onPress && 'button'} disabled={!onPress} onPress={onPress} style={styles.goods}>
      <GoodsAvatar images={images} compress />
      <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2} style={styles.name}>
        {name}
      </Text>
    </Touchable>
    {asText(extra, { size: 'h3', color: 'dark' })}
  </View>
);

interface Props extends Pick<TagRowProps, 'extra'> {
  line: PriceTagLine;
}

/** Requested tags of a product. A press opens them, and a swipe to the left shows the button that removes them. */
export const PriceTagRow = ({ line, extra }: Props) => (
  <SwipeRow onRemove={() => askForTags(line, 0)}>
    <TagRow
      name={line.itemName}
      images={line.posImageDTOS}
      extra={extra}
      onPress={() => navigate('retail/pos-price-tag/detail', { item: line })}
    />
  </SwipeRow>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    paddingHorizontal: whitespace_lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: bottom_border_color,
    backgroundColor: '#fff',
  },
  goods: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace, paddingVertical: whitespace },
  name: { flexShrink: 1 },
});
