import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleBlock, scaleFont, scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  grey_color,
  light_color,
  primary_color,
  whitespace,
  whitespace_lg,
} from '#/components/theme/themeTokens';
import { DropDownFigure, HeadlineFigure, LIGHT } from '#/screens/homepage/home/Figure';
import {
  bothPeriods,
  type HomeFigures,
  type Period,
  permitted,
  shownHomeFigures,
} from '#/screens/homepage/home/figures';
import { daysText } from '#/services/dates/periods';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { inGroupsOf } from '#/services/platform/inGroupsOf';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Props {
  period: Period;
  /** Absent while the figures load. */
  data?: Partial<HomeFigures>;
  /** Opens the report behind a figure. */
  onPress: (path: RouteName, params?: object) => void;
}

const PER_ROW = 3;
const ROW = scaleBlock(250);
const SLIDE = 300;

/** Shows two business figures at the top, and the others when it is unfolded. */
export function HomeSummary({ period, data, onPress }: Props) {
  const layout = useSession(({ reportVisiableParams }) => reportVisiableParams.homePageReportShow);
  const { headline, dropDown } = shownHomeFigures(layout);
  const [isOpen, setOpen] = useState(false);
  const rows = inGroupsOf(PER_ROW, dropDown);
  const isUnfolded = isOpen && rows.length > 0;

  return (
    <>
      <View style={styles.band}>
        {headline.map((figure, index) => (
          <HeadlineFigure
            key={figure.client}
            figure={figure}
            data={data}
            isPermitted={permitted(figure)}
            atEnd={index === 1}
            onPress={() => onPress(figure.path)}
          />
        ))}
      </View>
      <Folding height={isOpen ? rows.length * ROW : 0}>
        {rows.map((row, place) => (
          <View key={row[0]!.client} style={[styles.row, place > 0 && styles.below]}>
            {row.map((figure) => (
              <DropDownFigure
                key={figure.client}
                figure={figure}
                data={data}
                onPress={() => onPress(figure.path, figure.extraProps ?? {})}
              />
            ))}
          </View>
        ))}
      </Folding>
      <View style={[styles.foot, isUnfolded && styles.footOpen]}>
        <Text size="sm" color={isUnfolded ? 'light' : LIGHT} style={styles.compared}>
          {$t({ defaultMessage: '环比' })} {daysText(bothPeriods(period).before)}
        </Text>
        {rows.length > 0 && (
          <Pressable
            role="button"
            aria-expanded={isOpen}
            aria-label={isOpen ? $t({ defaultMessage: '收起' }) : $t({ defaultMessage: '展开' })}
            onPress={() => setOpen(!isOpen)}
            style={styles.toggle}
          >
            <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={scaleFont(32)} color={isOpen ? grey_color : '#fff'} />
          </Pressable>
        )}
        <PressArea
          aria-label={$t({ defaultMessage: '首页展示字段' })}
          onPress={() => navigate('homepage/report-layout')}
          style={styles.edit}
        >
          <Icon name="edit" size={scaleFont(32)} color={isUnfolded ? light_color : '#fff'} />
        </PressArea>
      </View>
    </>
  );
}

/** Animates its height. Folded content can't be pressed. */
function Folding({ height, children }: { height: number; children: ReactNode }) {
  const [animated] = useState(() => new Animated.Value(height));
  const [isFolded, setFolded] = useState(height === 0);
  if (height > 0 && isFolded) setFolded(false);

  useEffect(() => {
    const slide = Animated.timing(animated, { toValue: height, duration: SLIDE, useNativeDriver: false });
    slide.start(({ finished }) => finished && height === 0 && setFolded(true));
    return () => slide.stop();
  }, [animated, height]);

  return <Animated.View style={[styles.folding, { height: animated }]}>{!isFolded && children}</Animated.View>;
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: primary_color,
  },
  folding: { overflow: 'hidden', backgroundColor: '#fff' },
  row: { flexDirection: 'row', height: ROW, marginHorizontal: whitespace },
  below: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: bottom_border_color },
  foot: { height: scaleSize(56), justifyContent: 'center', backgroundColor: primary_color },
  footOpen: { backgroundColor: '#fff' },
  toggle: { height: '100%', alignItems: 'center', justifyContent: 'center' },
  edit: { position: 'absolute', right: whitespace_lg },
  compared: { position: 'absolute', left: whitespace_lg },
});
