import { type ReactNode, useState } from 'react';
import {
  type ColorValue,
  type LayoutChangeEvent,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useFirstFocus } from '#/components/header/screenFocus';
import { useHeaderHeight } from '#/components/header/useHeaderHeight';
import { FitText } from '#/components/text/FitText';
import type { TextProps } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace_sm } from '#/components/theme/themeTokens';

type Slot = (props: { tintColor?: string; canGoBack?: boolean }) => ReactNode;

interface InternalHeaderProps {
  title?: ReactNode;
  /** Replaces `title`. */
  headerTitle?: ReactNode | ((props: { children: string; tintColor?: string }) => ReactNode);
  headerLeft?: Slot;
  headerRight?: Slot;
  headerTintColor?: ColorValue;
  headerStatusBarHeight?: number;
  headerStyle?: StyleProp<ViewStyle>;
  headerTitleStyle?: StyleProp<TextStyle>;
  headerTitleContainerStyle?: StyleProp<ViewStyle>;
}

/** Room for the back button, on both sides. */
const SIDE = scaleSize(90);

/** Keeps room for the buttons of one side. The title stays in the middle while it fits between both sides. */
function useSide() {
  const [minWidth, setMinWidth] = useState(SIDE);
  const measure = ({ nativeEvent }: LayoutChangeEvent) =>
    setMinWidth(Math.max(SIDE, Math.ceil(nativeEvent.layout.width)));
  return { minWidth, measure };
}

const Title = (props: TextProps) => <FitText ref={useFirstFocus()} role="heading" size={scaleFont(36)} {...props} />;

function InternalHeader({
  title,
  headerTitle = title,
  headerLeft,
  headerRight,
  headerTintColor = '#fff',
  headerStatusBarHeight,
  headerStyle,
  headerTitleStyle,
  headerTitleContainerStyle,
}: InternalHeaderProps) {
  const { height, statusBarHeight } = useHeaderHeight();
  const left = useSide();
  const right = useSide();
  const tintColor = typeof headerTintColor === 'string' ? headerTintColor : '#fff';
  const titleContent =
    typeof headerTitle === 'function'
      ? headerTitle({ children: typeof title === 'string' ? title : '', tintColor })
      : headerTitle;
  return (
    <View style={[styles.bar, { height, paddingTop: headerStatusBarHeight ?? statusBarHeight }, headerStyle]}>
      <View style={[styles.side, { minWidth: left.minWidth }]}>
        <View onLayout={left.measure}>{headerLeft?.({ tintColor })}</View>
      </View>
      <View style={[styles.title, headerTitleContainerStyle]}>
        {typeof titleContent === 'string'
          ? titleContent !== '' && (
              <Title color={tintColor} style={headerTitleStyle}>
                {titleContent}
              </Title>
            )
          : titleContent}
      </View>
      <View style={[styles.side, styles.end, { minWidth: right.minWidth }]}>
        <View onLayout={right.measure} style={styles.buttons}>
          {headerRight?.({ tintColor })}
        </View>
      </View>
    </View>
  );
}

interface HeaderProps extends InternalHeaderProps {
  left?: ReactNode;
  right?: ReactNode;
  /** Has no effect. */
  style?: StyleProp<ViewStyle>;
}

/** The coloured title bar, for screens that draw their own. */
export function Header({ title = '', left, right, style: _style, ...options }: HeaderProps) {
  return (
    <InternalHeader
      title={title}
      headerLeft={left ? () => left : undefined}
      headerRight={right ? () => right : undefined}
      {...options}
    />
  );
}

Header.InternalHeader = InternalHeader;

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: whitespace_sm, backgroundColor: primary_color },
  side: { flexGrow: 1, flexBasis: 0, flexDirection: 'row', alignItems: 'center' },
  end: { justifyContent: 'flex-end' },
  buttons: { flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 1, alignItems: 'center', maxWidth: scaleSize(500) },
});
