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
import { useHeaderHeight } from '#/components/header/useHeaderHeight';
import { asText } from '#/components/text/asText';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { primary_color } from '#/components/theme/themeTokens';

type Slot = (props: { tintColor?: string; canGoBack?: boolean }) => ReactNode;

export interface InternalHeaderProps {
  title?: ReactNode;
  /** Takes the place of `title`. */
  headerTitle?: ReactNode | ((props: { children: string; tintColor?: string }) => ReactNode);
  headerLeft?: Slot;
  headerRight?: Slot;
  headerTintColor?: ColorValue;
  headerStatusBarHeight?: number;
  headerStyle?: StyleProp<ViewStyle>;
  headerTitleStyle?: StyleProp<TextStyle>;
  headerTitleContainerStyle?: StyleProp<ViewStyle>;
}

/** Room for the back button, kept on both sides so that the title stays in the middle. */
const SIDE = scaleSize(90);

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
  const [side, setSide] = useState(SIDE);
  const widen = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width } = nativeEvent.layout;
    setSide((current) => Math.max(current, Math.ceil(width)));
  };
  const tintColor = typeof headerTintColor === 'string' ? headerTintColor : '#fff';
  const titleContent =
    typeof headerTitle === 'function'
      ? headerTitle({ children: typeof title === 'string' ? title : '', tintColor })
      : headerTitle;
  return (
    <View style={[styles.bar, { height, paddingTop: headerStatusBarHeight ?? statusBarHeight }, headerStyle]}>
      <View style={[styles.side, { minWidth: side }]}>
        <View onLayout={widen}>{headerLeft?.({ tintColor })}</View>
      </View>
      <View style={[styles.title, headerTitleContainerStyle]}>
        {asText(titleContent, {
          role: 'heading',
          numberOfLines: 1,
          size: scaleFont(36),
          color: tintColor,
          style: headerTitleStyle,
        })}
      </View>
      <View style={[styles.side, styles.end, { minWidth: side }]}>
        <View onLayout={widen}>{headerRight?.({ tintColor })}</View>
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
  bar: { flexDirection: 'row', alignItems: 'center', backgroundColor: primary_color },
  side: { flexGrow: 1, flexBasis: 0, flexDirection: 'row', alignItems: 'center' },
  end: { justifyContent: 'flex-end' },
  title: { flexShrink: 1, alignItems: 'center', maxWidth: scaleSize(500) },
});
