import Big from 'big.js';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { getRate, type HomeFigure, type HomeFigures, homeFigureText } from '#/screens/homepage/home/figures';
import { hasRoute } from '#/services/navigation/rootNavigation';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import down from '#assets/img/card-data-down.png';
import up from '#assets/img/card-data-up.png';

interface Props {
  figure: HomeFigure;
  /** What is known so far. */
  data?: Partial<HomeFigures>;
  /** Opens the report behind the figure. */
  onPress: () => void;
}

const HIDDEN = '***';
const UNKNOWN = '--';

/** A figure in large type on the green band. Without the right its place stays, but not its value. */
export function HeadlineFigure({
  figure: { client, title, path, isRate },
  isPermitted,
  data,
  atEnd,
  onPress,
}: Props & { isPermitted: boolean; atEnd: boolean }) {
  const value = data?.[client];
  const previous = data?.[`${client}Month`];
  const isKnown = value !== undefined && previous !== undefined;
  const [amount, rate] = isKnown ? [homeFigureText(value, isRate), getRate(previous, value, true)] : [UNKNOWN, UNKNOWN];
  const side = atEnd && styles.end;
  return (
    <Pressable
      role="button"
      disabled={!isPermitted || !hasRoute(path)}
      onPress={onPress}
      style={({ pressed }) => [styles.headline, side, pressed && styles.pressed]}
    >
      <Text size="h4" color={LIGHT} numberOfLines={1}>
        {title}
      </Text>
      <FitText size={scaleFont(44)} color="#fff" fontWeight="bold">
        {isPermitted ? amount : HIDDEN}
      </FitText>
      <Text color={LIGHT} numberOfLines={1}>
        {$t({ defaultMessage: '环比' })}
        {'  '}
        {isPermitted ? rate : HIDDEN}
      </Text>
    </Pressable>
  );
}

/** A figure and how it has changed, one of three in a row. */
export function DropDownFigure({ figure: { client, title, path, isRate }, data, onPress }: Props) {
  const value = data?.[client];
  const previous = data?.[`${client}Month`];
  const isKnown = value !== undefined && previous !== undefined;
  return (
    <Pressable
      role="button"
      disabled={!hasRoute(path)}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <Text size="sm" color="grey" numberOfLines={2} style={title.length <= 10 && styles.shortTitle}>
        {title}
      </Text>
      <FitText size="h2" color="dark" fontWeight="bold">
        {isKnown ? homeFigureText(value, isRate) : UNKNOWN}
      </FitText>
      <View style={styles.rate}>
        <Text size="sm" color="light">
          {$t({ defaultMessage: '环比' })}
        </Text>
        {isKnown && <Image source={value < previous ? down : up} style={styles.arrow} />}
        <Text size="sm" color="dark" numberOfLines={1}>
          {isKnown ? getRate(previous, value) : UNKNOWN}
        </Text>
      </View>
      <Text size="sm" color="light" numberOfLines={1}>
        {$t({ defaultMessage: '环比额' })}
        {'  '}
        {isKnown ? formatNumberWithCommas(new Big(value).minus(previous).toNumber()) : UNKNOWN}
      </Text>
    </Pressable>
  );
}

const LIGHT = 'rgba(255, 255, 255, 0.85)';

const styles = StyleSheet.create({
  headline: { maxWidth: scaleSize(300), gap: whitespace_xs / 2 },
  end: { alignItems: 'flex-end' },
  pressed: { opacity: 0.6 },
  card: {
    width: '33.33%',
    justifyContent: 'center',
    gap: whitespace_xs,
    paddingHorizontal: whitespace_xs,
  },
  shortTitle: { marginBottom: whitespace_xs / 2 },
  rate: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs / 2 },
  arrow: { width: scaleSize(20), height: scaleSize(20) },
});
