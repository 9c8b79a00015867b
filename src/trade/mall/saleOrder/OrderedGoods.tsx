import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { Text, type TextProps } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { border_radius, primary_color, whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

const GROUP = '#fa5a5a';

const groupBadges = (): Record<string, string | undefined> => ({
  GROUP_PURCHASE: $t({ defaultMessage: '拼' }),
  GROUPCHAIN: $t({ defaultMessage: '群' }),
});

interface PictureProps {
  type: ZorvaneSaleOrder['type'];
  line: ZorvaneSaleOrderDetail;
  /** Marks group orders by a badge, in lists. */
  marksGroups?: boolean;
}

function Picture({ type = '', line, marksGroups }: PictureProps) {
  const group = groupBadges()[type];
  const preSale = !group && line.self_pick_time ? $t({ defaultMessage: '预售' }) : undefined;
  const badge = (marksGroups && group) || preSale;
  return (
    <View>
      <GoodsAvatar compress size="lg" url={line.image?.url} />
      {badge && (
        <View style={[styles.badge, { backgroundColor: group ? GROUP : primary_color }]}>
          <Text size={scaleFont(20)} color="#fff">
            {badge}
          </Text>
        </View>
      )}
    </View>
  );
}

interface Props extends PictureProps {
  children: ReactNode;
}

/** A line of an order, with its picture. */
export const OrderedGoods = ({ children, ...picture }: Props) => (
  <View style={styles.row}>
    <Picture {...picture} />
    <View style={styles.texts}>{children}</View>
  </View>
);

const STATE_COLORS: Record<string, string> = {
  待提货: '#4C9573',
  已提货: '#FAAD14',
  已发货: '#FAAD14',
  已退款: '#9C9C9C',
  退款中: '#333333',
};

/** The state of a line, as the mall words it. */
export const LineState = ({ children: state = '', ...text }: TextProps & { children?: string }) => (
  <Text size="h3" color={STATE_COLORS[state]} {...text}>
    {inWords(state)}
  </Text>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: whitespace, paddingVertical: scaleSize(16) },
  texts: { flex: 1, gap: scaleSize(6) },
  badge: {
    position: 'absolute',
    top: 0,
    left: 0,
    paddingHorizontal: scaleSize(8),
    borderTopLeftRadius: border_radius,
    borderBottomRightRadius: border_radius,
  },
});
