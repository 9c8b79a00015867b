import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { OrderFid } from '#/components/goods/OrderFid';
import { ShadowCard } from '#/components/page/ShadowCard';
import { Timer } from '#/components/page/Timer';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { dayIn, type ListedPromotion, timeOf } from '#/screens/report/promotion-report/promotions';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';

const COLORS: Record<string, string> = { 单品特价: 'primary', 单品折扣: 'warning', 类别折扣: 'info' };

/** Promotions with a lower state aren't audited. */
const AUDITED = 3;

interface Props {
  item: ListedPromotion;
  onPress: (item: ListedPromotion) => void;
}

/** Shows a promotion, with the time until it begins or ends. */
export const PromotionListItem = ({ item, onPress }: Props) => (
  <ShadowCard onPress={() => onPress(item)}>
    <View style={styles.row}>
      <View style={styles.left}>
        <OrderFid>{item.policyNo}</OrderFid>
        <Text size="h3" color={COLORS[item.policyOrderType] ?? 'error'}>
          {inWords(item.policyOrderType)}
        </Text>
      </View>
      {(item.state?.stateCode ?? 0) < AUDITED ? <Pending /> : <Countdown item={item} />}
    </View>
  </ShadowCard>
);

const Pending = () => (
  <View style={styles.pending}>
    <Text size="h4" color="warning">
      {$t({ defaultMessage: '未审核' })}
    </Text>
  </View>
);

/** Returns the next change of a promotion: its beginning, then its end, then undefined. */
export const nextTurn = (item: ListedPromotion, now: number): string | undefined =>
  [
    `${dayIn(item.policyDateFrom)} ${timeOf(item.policyTimeFrom)}`,
    `${dayIn(item.policyDateTo)} ${timeOf(item.policyTimeTo)}`,
  ].find((turn) => dayjs(turn).valueOf() > now);

const Countdown = ({ item }: Pick<Props, 'item'>) => (
  <Timer.Consumer>
    {(now) => {
      const turn = nextTurn(item, now);
      return turn && <Timer time={turn} />;
    }}
  </Timer.Consumer>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  left: { flexShrink: 1, gap: whitespace_xs },
  pending: {
    minWidth: scaleSize(100),
    height: scaleSize(44),
    paddingHorizontal: whitespace_xs,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#FA8B1E',
    borderRadius: scaleSize(8),
    backgroundColor: '#FFEAD6',
  },
});
