import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { ControlledGoods } from '#/components/input/goodsGroup';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { error_color, warning_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props extends Pick<GoodsRecord, 'itemName' | 'posImageDTOS'> {
  /** Stands in red before the name, such as "【缺货】". */
  marks?: string;
  /** A text is drawn after "规格：", an element unchanged. */
  itemSpec?: ReactNode;
  url?: string;
  /** Loads a small picture; true unless given. Not every store can make one. */
  compress?: boolean;
  size?: ComponentProps<typeof GoodsAvatar>['size'];
  showImage?: boolean;
  /** The product is new in the range. */
  newFlag?: boolean;
  /** The product must be ordered. */
  mandatory?: boolean;
  recommend?: boolean;
  /** Draws the mark of recommended goods in the newer colour. */
  recommendNewIcon?: boolean;
  /** Lines of the name. */
  numberOfLines?: number;
  /** Prices, steppers and labels, at the foot of the card. */
  children?: ReactNode;
}

/** The head of a product card. */
export function GoodsItem({
  itemName,
  marks,
  itemSpec,
  posImageDTOS,
  url,
  compress = true,
  size = 'lg',
  showImage = true,
  newFlag,
  mandatory,
  recommend,
  recommendNewIcon,
  numberOfLines = 2,
  children,
}: Props) {
  return (
    <View style={styles.row}>
      {showImage && (
        <View>
          <GoodsAvatar compress={compress} images={posImageDTOS} url={url} size={size} />
          {newFlag && (
            <View style={styles.newItem}>
              <Text size={BADGE} color="#fff" fontWeight="bold">
                {$t({ defaultMessage: '新' })}
              </Text>
            </View>
          )}
        </View>
      )}
      <View style={styles.column}>
        <View style={styles.head}>
          <Text size="h3" color="dark" fontWeight="bold" numberOfLines={numberOfLines} style={styles.name}>
            {!!marks && <Text color="error">{marks}</Text>}
            {itemName}
          </Text>
          {mandatory && <Badge color={error_color}>{$t({ defaultMessage: '必选' })}</Badge>}
          {recommend && (
            <Badge color={recommendNewIcon ? NEWER : warning_color}>{$t({ defaultMessage: '推荐' })}</Badge>
          )}
        </View>
        {typeof itemSpec === 'string' ? (
          <Text size="sm" color="grey">
            {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec })}
          </Text>
        ) : (
          itemSpec
        )}
        <View style={styles.foot}>
          <ControlledGoods value={itemName}>{children}</ControlledGoods>
        </View>
      </View>
    </View>
  );
}

const Badge = ({ color, children }: { color: string; children: string }) => (
  <View style={[styles.badge, { backgroundColor: color }]}>
    <Text size={BADGE} color="#fff">
      {children}
    </Text>
  </View>
);

const NEWER = '#E0457B';
const BADGE = scaleFont(18);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: whitespace },
  newItem: {
    position: 'absolute',
    top: -scaleSize(8),
    left: scaleSize(10),
    width: scaleSize(40),
    height: scaleSize(40),
    borderRadius: scaleSize(20),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: error_color,
  },
  column: { flex: 1, paddingVertical: scaleSize(5) },
  head: { flexDirection: 'row', alignItems: 'center', gap: scaleSize(5), marginBottom: whitespace_xs },
  name: { flexShrink: 1 },
  badge: {
    minWidth: scaleSize(46),
    height: scaleSize(26),
    paddingHorizontal: scaleSize(4),
    borderRadius: scaleSize(4),
    alignItems: 'center',
    justifyContent: 'center',
  },
  foot: { flexGrow: 1, justifyContent: 'flex-end' },
});
