import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { ChangeArrow } from '#/components/money/ChangeArrow';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { figureTexts, type HomeFigure, type HomeFigures } from '#/screens/homepage/home/figures';
import { hasRoute } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

interface Props {
  figure: HomeFigure;
  /** The figures that have loaded. */
  data?: Partial<HomeFigures>;
  /** Opens the report behind the figure. */
  onPress: () => void;
}

const HIDDEN = '***';

/** Shows a figure in large type on the green band. Without the right its value is hidden. */
export function HeadlineFigure({
  figure,
  isPermitted,
  data,
  atEnd,
  onPress,
}: Props & { isPermitted: boolean; atEnd: boolean }) {
  const { title, path } = figure;
  const { value, rate } = figureTexts(figure, data);
  const side = atEnd && styles.end;
  return (
    <Touchable disabled={!isPermitted || !hasRoute(path)} onPress={onPress} style={[styles.headline, side]}>
      <FitText size="h4" color={LIGHT}>
        {title}
      </FitText>
      <FitText size={scaleFont(44)} color="#fff" fontWeight="bold">
        {isPermitted ? value : HIDDEN}
      </FitText>
      <Text color={LIGHT} numberOfLines={1}>
        {$t({ defaultMessage: '环比' })}
        {'  '}
        {isPermitted ? rate.replace(/^(?=\d)/, '+') : HIDDEN}
      </Text>
    </Touchable>
  );
}

/** Shows a figure and its change, one of three in a row. */
export function DropDownFigure({ figure, data, onPress }: Props) {
  const { title, path } = figure;
  const { value, difference, rate, direction } = figureTexts(figure, data);
  return (
    <Touchable disabled={!hasRoute(path)} onPress={onPress} style={styles.card}>
      <Text size="sm" color="grey" numberOfLines={2} style={title.length <= 10 && styles.shortTitle}>
        {title}
      </Text>
      <FitText size="h2" color="dark" fontWeight="bold">
        {value}
      </FitText>
      <View style={styles.rate}>
        <FitText size="sm" color="light" style={styles.shrinks}>
          {$t({ defaultMessage: '环比' })}
        </FitText>
        <ChangeArrow direction={direction} />
        <Text size="sm" color="dark" style={styles.stays}>
          {rate}
        </Text>
      </View>
      <View style={styles.amount}>
        <FitText size="sm" color="light">
          {$t({ defaultMessage: '环比额' })}
        </FitText>
        <FitText size="sm" color="light">
          {difference}
        </FitText>
      </View>
    </Touchable>
  );
}

/** The colour of text on the green band. */
export const LIGHT = 'rgba(255, 255, 255, 0.85)';

const styles = StyleSheet.create({
  headline: { maxWidth: scaleSize(300), gap: whitespace_xs / 2 },
  end: { alignItems: 'flex-end' },
  card: {
    width: '33.33%',
    justifyContent: 'center',
    gap: whitespace_xs,
    paddingHorizontal: whitespace_xs,
  },
  shortTitle: { marginBottom: whitespace_xs / 2 },
  rate: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs / 2 },
  shrinks: { flexShrink: 1 },
  stays: { flexShrink: 0 },
  // The amount wraps below a long name.
  amount: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace_xs },
});
