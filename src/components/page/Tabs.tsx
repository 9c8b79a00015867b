import { Children, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { type ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';
import { Pager, wholePage } from '#/components/page/Pager';
import { type Tab, TabBar, type TabBarProps, tabKey } from '#/components/page/TabBar';
import { useAppWindow } from '#/components/theme/appWindow';
import { toolkitStyles } from '#/components/theme/commonStyles';

interface Props<T extends Tab>
  extends Omit<ScrollViewProps, 'horizontal'>,
    Pick<TabBarProps<T>, 'tabs' | 'scrollable'> {
  /** The page shown first. */
  initialPage?: number;
  /** Called when another page is shown. */
  onChange?: (tab: T, index: number) => void;
  tabBarPosition?: 'top' | 'bottom';
  /** Whether a press on a tab scrolls to its page. */
  animated?: boolean;
  /** False disables swiping. Pages then only change through the bar. */
  swipeable?: boolean;
  /** Draws a page only once it or a neighbour has been shown. */
  lazyLoad?: boolean;
  /** With `lazyLoad`: draws no neighbours. */
  fullLazyLoad?: boolean;
  /** One page for each tab. */
  children?: ReactNode;
}

/** The time without scrolling after which a page counts as shown, in milliseconds. */
const STILL = 160;

/** Pages side by side, each under its tab. */
export function Tabs<T extends Tab>({
  tabs,
  children,
  initialPage = 0,
  onChange,
  tabBarPosition = 'top',
  animated = true,
  swipeable = true,
  scrollable,
  lazyLoad = false,
  fullLazyLoad = false,
  style,
  ...rest
}: Props<T>) {
  const { width } = useAppWindow();
  const pager = useRef<ScrollView>(null);
  const shown = useRef(initialPage);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const around = (index: number) => (fullLazyLoad ? [index] : [index - 1, index, index + 1]);
  const [activeTab, setActiveTab] = useState(initialPage);
  const [drawable, setDrawable] = useState(() => new Set([...around(0), ...around(initialPage)]));

  const goTo = (index: number, animate: boolean) => pager.current?.scrollTo({ x: index * width, animated: animate });
  const visit = (index: number) => {
    shown.current = index;
    setActiveTab(index);
    setDrawable((current) => new Set([...current, ...around(index)]));
  };
  const settle = (offset: number) => {
    const index = Math.round(offset / width);
    const tab = tabs[index];
    if (!tab || index === shown.current) return;
    visit(index);
    onChange?.(tab, index);
  };

  useEffect(() => () => clearTimeout(timer.current), []);

  // The active tab can disappear when the user loses a right. The last remaining tab then becomes active.
  const last = tabs.length - 1;
  const leaveMissing = useEffectEvent(() => {
    if (last < 0 || activeTab <= last) return;
    visit(last);
    goTo(last, false);
    onChange?.(tabs[last]!, last);
  });
  useEffect(() => leaveMissing(), [last]);

  const bar = (
    <TabBar
      tabs={tabs}
      activeTab={activeTab}
      scrollable={scrollable}
      onChange={(tab, index) => {
        visit(index);
        goTo(index, animated);
        onChange?.(tab, index);
      }}
      style={toolkitStyles.tabs[tabBarPosition === 'top' ? 'topTabBarSplitLine' : 'bottomTabBarSplitLine']}
    />
  );
  return (
    <View style={[styles.container, style]}>
      {tabBarPosition === 'top' && bar}
      <Pager
        keyboardShouldPersistTaps="handled"
        {...rest}
        ref={pager}
        width={width}
        page={activeTab}
        scrollEnabled={swipeable}
        scrollEventThrottle={80}
        onScroll={({ nativeEvent }) => {
          const { x } = nativeEvent.contentOffset;
          clearTimeout(timer.current);
          timer.current = setTimeout(() => settle(x), STILL);
        }}
        style={styles.pager}
      >
        {Children.toArray(children).map((page, index) => (
          <View
            key={tabs[index] ? tabKey(tabs[index], index) : index}
            role="tabpanel"
            aria-label={tabs[index]?.title}
            aria-hidden={index !== activeTab}
            style={[wholePage, { width }]}
          >
            {(!lazyLoad || drawable.has(index)) && page}
          </View>
        ))}
      </Pager>
      {tabBarPosition === 'bottom' && bar}
    </View>
  );
}

const styles = StyleSheet.create({ container: { flex: 1 }, pager: { flex: 1 } });
