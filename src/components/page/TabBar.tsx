import { useEffect, useEffectEvent } from 'react';
import {
  Image,
  type LayoutChangeEvent,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { endTyping } from '#/components/button/endTyping';
import { pressedBySpace } from '#/components/button/spaceKey';
import { useCentring } from '#/components/page/useCentring';
import { emsOf } from '#/components/text/emsOf';
import { FitText } from '#/components/text/FitText';
import { useAppWindow } from '#/components/theme/appWindow';
import { drawnWith, scaleSize } from '#/components/theme/sizeScale';
import { font_size_h3, whitespace_lg } from '#/components/theme/themeTokens';
import underline from '#assets/img/tab-active.png';

export interface Tab {
  title: string;
  /** A count, shown after the title. */
  num?: number;
  /** A stable key, for tabs whose index may change. */
  key?: string | number;
}

export interface TabBarProps<T extends Tab = Tab> {
  tabs: readonly T[];
  activeTab: number;
  /** Called when a tab other than the active one is pressed. */
  onChange: (tab: T, index: number) => void;
  /** The tabs scroll sideways instead of sharing the width. */
  scrollable?: boolean;
  style?: StyleProp<ViewStyle>;
}

export const tabKey = ({ key }: Tab, index: number): string => String(key ?? index);

const titleOf = ({ title, num }: Tab): string => (num === undefined ? title : `${title}(${num})`);

/** Whether every title has room in an equal share of the width. Those of other languages may be longer than Chinese ones. */
const haveRoom = (tabs: readonly Tab[], width: number): boolean =>
  !width || tabs.every((tab) => emsOf(titleOf(tab)) * font_size_h3 <= drawnWith(width / tabs.length));

export function TabBar<T extends Tab>({ scrollable, style, ...rest }: TabBarProps<T>) {
  const { width } = useAppWindow();
  return (
    <View role="tablist" style={[styles.tabBar, style]}>
      {scrollable || !haveRoom(rest.tabs, width) ? <ScrollingTabs {...rest} /> : <Tabs {...rest} />}
    </View>
  );
}

interface TabsProps<T extends Tab> extends Pick<TabBarProps<T>, 'tabs' | 'activeTab' | 'onChange'> {
  itemStyle?: StyleProp<ViewStyle>;
  place?: (index: number) => (event: LayoutChangeEvent) => void;
}

function Tabs<T extends Tab>({ tabs, activeTab, onChange, itemStyle = styles.tabBarItem, place }: TabsProps<T>) {
  return tabs.map((tab, index) => {
    const isActive = index === activeTab;
    const press = () => isActive || onChange(tab, index);
    return (
      <Pressable
        key={tabKey(tab, index)}
        role="tab"
        aria-selected={isActive}
        onLayout={place?.(index)}
        {...pressedBySpace(press)}
        onPressIn={endTyping}
        onPress={press}
        style={({ pressed }) => [itemStyle, pressed && !isActive && styles.pressed]}
      >
        <FitText size={isActive ? 'h1' : 'h3'} color={isActive ? 'dark' : 'grey'}>
          {titleOf(tab)}
        </FitText>
        {isActive && <Image source={underline} style={styles.activeItemBorder} />}
      </Pressable>
    );
  });
}

function ScrollingTabs<T extends Tab>(props: TabsProps<T>) {
  const { row, place, centre } = useCentring();
  const show = useEffectEvent(centre);
  useEffect(() => show(props.activeTab), [props.activeTab]);

  return (
    <ScrollView {...row} keyboardShouldPersistTaps="handled">
      <Tabs {...props} itemStyle={styles.scrollItem} place={place} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  tabBar: { flexDirection: 'row', height: scaleSize(90), backgroundColor: '#fff' },
  tabBarItem: { flex: 1, height: '100%', alignItems: 'center', justifyContent: 'center' },
  scrollItem: { height: '100%', paddingHorizontal: whitespace_lg, alignItems: 'center', justifyContent: 'center' },
  activeItemBorder: {
    position: 'absolute',
    bottom: 0,
    alignSelf: 'center',
    width: scaleSize(75),
    height: scaleSize(25),
  },
  pressed: { opacity: 0.6 },
});

/** For screens that draw a similar bar. @public */
export const tabBarStyles = styles;
