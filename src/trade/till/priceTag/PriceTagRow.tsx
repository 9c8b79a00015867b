import type { ReactNode } from 'react';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Text } from '#/components/text/Text';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { askForTags, type PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';

interface Props {
  line: PriceTagLine;
  /** How many tags are wanted, or the way to change it. */
  extra: ReactNode;
}

/** Tags that are asked for. A press opens them, and a pull to the left offers to remove them. */
export const PriceTagRow = ({ line, extra }: Props) => (
  <SwipeRow actions={[{ text: $t({ defaultMessage: '删除' }), onPress: () => askForTags(line, 0) }]}>
    <ListItem
      title={<GoodsAvatar images={line.posImageDTOS} compress />}
      extra={extra}
      onPress={() => navigate('retail/pos-price-tag/detail', { item: line })}
    >
      <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
        {line.itemName}
      </Text>
    </ListItem>
  </SwipeRow>
);
