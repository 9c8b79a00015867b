import { useEffect, useEffectEvent, useState } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { pressedBySpace } from '#/components/button/spaceKey';
import { useDebounce } from '#/components/hooks/useDebounce';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

export interface PeriodTab {
  /** The label. */
  name: string;
  value: string;
}

/** The kinds of period. The names are translated, the values are not. */
export const periodTabs = (): PeriodTab[] => [
  { name: $t({ defaultMessage: '日' }), value: '日' },
  { name: $t({ defaultMessage: '周' }), value: '周' },
  { name: $t({ defaultMessage: '月' }), value: '月' },
  { name: $t({ defaultMessage: '自定义' }), value: '自定义' },
];

interface Props {
  tabs?: readonly PeriodTab[];
  /** The tab marked at first; -1 marks none. */
  defaultTabIndex?: number;
  /** Called at once when another tab is chosen, for what needs no request. */
  onChoose?: (tab: PeriodTab) => void;
  /**
   * Called when the mark has arrived at the chosen tab, so that quick presses load only the last one, and when the marked
   * tab is pressed again.
   */
  onPress?: (tab: PeriodTab) => void;
  /** Called before a tab is marked, including the initial one. False refuses it. */
  onPressIn?: (index: number, tab: PeriodTab) => boolean;
  styles?: {
    container?: StyleProp<ViewStyle>;
    tab?: StyleProp<ViewStyle>;
    indicator?: StyleProp<ViewStyle>;
    activeColor?: string;
    color?: string;
  };
}

type Place = { x: number; width: number };

const SLIDE = 200;

/** A switch whose mark slides to the chosen tab. */
export function DateTab({
  tabs = periodTabs(),
  defaultTabIndex = 0,
  onChoose,
  onPress,
  onPressIn,
  styles: own = {},
}: Props) {
  const [marked, setMarked] = useState(defaultTabIndex);
  const [places, setPlaces] = useState<Record<number, Place>>({});
  const [position] = useState(() => new Animated.Value(defaultTabIndex));
  const report = useDebounce((tab: PeriodTab) => onPress?.(tab), SLIDE);

  const allows = (index: number): boolean => {
    const tab = tabs[index];
    return !!tab && onPressIn?.(index, tab) !== false;
  };
  const checkFirst = useEffectEvent(() => {
    if (marked >= 0 && !allows(marked)) setMarked(-1);
  });
  useEffect(() => checkFirst(), []);

  const press = (index: number, tab: PeriodTab) => {
    if (index === marked) return onPress?.(tab);
    if (!allows(index)) return;
    if (marked < 0) position.setValue(index);
    setMarked(index);
    Animated.timing(position, { toValue: index, duration: SLIDE, useNativeDriver: false }).start();
    onChoose?.(tab);
    report(tab);
  };

  const measured = tabs.map((_, index) => places[index]).filter((place) => place !== undefined);
  const isMeasured = tabs.length > 1 && measured.length === tabs.length;
  const along = (side: keyof Place) =>
    position.interpolate({
      inputRange: tabs.map((_, index) => index),
      outputRange: measured.map((place) => place[side]),
    });

  return (
    <View role="radiogroup" style={[styles.container, own.container]}>
      {isMeasured && marked >= 0 && (
        <Animated.View style={[styles.indicator, own.indicator, { left: along('x'), width: along('width') }]} />
      )}
      {tabs.map((tab, index) => {
        const active = index === marked;
        return (
          <PressArea
            key={tab.value}
            role="radio"
            aria-checked={active}
            {...pressedBySpace(() => press(index, tab))}
            onPress={() => press(index, tab)}
            onLayout={({ nativeEvent: { layout } }) =>
              setPlaces((known) => ({ ...known, [index]: { x: layout.x, width: layout.width } }))
            }
            style={[styles.tab, own.tab, active && !isMeasured && styles.still]}
          >
            <Text size="h4" color={active ? (own.activeColor ?? '#398360') : (own.color ?? '#fff')} numberOfLines={1}>
              {tab.name}
            </Text>
          </PressArea>
        );
      })}
    </View>
  );
}

const HEIGHT = scaleSize(54);

const styles = StyleSheet.create({
  container: { flexDirection: 'row', borderRadius: HEIGHT / 2, backgroundColor: 'rgba(255, 255, 255, 0.2)' },
  tab: {
    height: HEIGHT,
    minWidth: scaleSize(72),
    paddingHorizontal: scaleSize(18),
    justifyContent: 'center',
    alignItems: 'center',
  },
  indicator: { position: 'absolute', top: 0, bottom: 0, borderRadius: HEIGHT / 2, backgroundColor: '#fff' },
  still: { borderRadius: HEIGHT / 2, backgroundColor: '#fff' },
});
