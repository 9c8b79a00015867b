import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, use, useEffectEvent, useLayoutEffect, useState } from 'react';
import { Animated, Platform, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Layer } from '#/components/overlay/Layer';
import { lastPressedAt } from '#/components/overlay/lastPress';
import { Overlay } from '#/components/overlay/overlayHost';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

const DURATION = 300;
/** Browsers have no native animation driver. */
const useNativeDriver = Platform.OS !== 'web';

const between = (value: Animated.Value, closed: number, open: number) =>
  value.interpolate({ inputRange: [0, 100], outputRange: [closed, open] });

/** The styles of a dialog while it opens and closes. */
export const appearing = (value: Animated.Value) => ({
  opacity: between(value, 0, 1),
  transform: [{ scale: between(value, 1.05, 1) }],
});

export interface ModalViewProps {
  visible?: boolean;
  /** Called when the mask or the back key is pressed. The owner then closes the view. */
  onClose?: () => void;
  maskClosable?: boolean;
  /** Called on the back key when the mask can't be pressed. */
  onBack?: () => void;
  /** A function receives the animated value, 0 when closed and 100 when open, and animates its own content. */
  children?: ReactNode | ((value: Animated.Value) => ReactNode);
  onAnimationEnd?: (opened: boolean) => void;
  style?: StyleProp<ViewStyle>;
  /** "root" covers every screen, "parent" covers the parent element. */
  mountContainer?: 'root' | 'parent';
  animationType?: 'none';
  /** Leaves out the white background of the children. */
  transparent?: boolean;
  role?: 'dialog' | 'alertdialog';
  'aria-label'?: string;
}

const FINGER = scaleSize(60);

/** Catches the second tap of the double tap that opened the view, which might hit a button that appears there. */
function SecondTap() {
  const [top] = useState(() => lastPressedAt() - FINGER);
  return <View style={[styles.secondTap, { top }]} />;
}

export function ModalView({
  visible = false,
  onClose,
  maskClosable = true,
  onBack,
  children,
  onAnimationEnd,
  style,
  mountContainer = 'root',
  animationType,
  transparent = false,
  'aria-label': label,
  role = label ? 'dialog' : undefined,
}: ModalViewProps) {
  const [value] = useState(() => new Animated.Value(0));
  const [shown, setShown] = useState(false);
  const [arrived, setArrived] = useState(false);
  const navigation = use(NavigationContext);
  const whole = mountContainer === 'root';
  const reportEnd = useEffectEvent((opened: boolean) => onAnimationEnd?.(opened));

  const isShown = useEffectEvent(() => shown);

  useLayoutEffect(() => {
    if (!visible && !isShown()) return;
    setShown(true);
    const toValue = visible ? 100 : 0;
    const arrive = () => {
      setShown(visible);
      setArrived(visible);
      reportEnd(visible);
    };
    if (animationType === 'none') {
      value.setValue(toValue);
      return arrive();
    }
    // A change of direction starts from the present value.
    const animation = Animated.timing(value, { toValue, duration: DURATION, useNativeDriver });
    animation.start(({ finished }) => finished && arrive());
    return () => animation.stop();
  }, [visible, value, animationType]);

  if (!visible && !shown) return null;

  const closeByMask = maskClosable ? onClose : undefined;
  const closeByKey = closeByMask ?? onBack;
  const pressBack = () => {
    // Panels of screens in the background ignore the back key.
    if (!whole && (!closeByKey || navigation?.isFocused() === false)) return false;
    closeByKey?.();
    return true;
  };

  const layer = (
    <Layer open={visible} whole={whole} onBack={pressBack} role={role} aria-label={label} style={style}>
      <Animated.View style={[styles.mask, { opacity: between(value, 0, 0.5) }]}>
        <Pressable
          role={closeByMask ? 'button' : 'none'}
          aria-label={closeByMask && $t({ defaultMessage: '关闭弹窗' })}
          tabIndex={-1}
          // Ignores the second tap of the double tap that opened the view.
          onPress={visible && arrived ? closeByMask : undefined}
          style={styles.fill}
        />
      </Animated.View>
      {typeof children === 'function' ? (
        children(value)
      ) : (
        <Animated.View style={[transparent ? styles.transparent : styles.white, appearing(value)]}>
          {children}
        </Animated.View>
      )}
      {visible && !arrived && whole && <SecondTap />}
      {/* Catches the second tap of the double tap that closed the view. */}
      {!visible && <View style={StyleSheet.absoluteFill} />}
    </Layer>
  );
  return whole ? <Overlay>{layer}</Overlay> : layer;
}

const styles = StyleSheet.create({
  mask: { position: 'absolute', inset: 0, backgroundColor: '#000' },
  fill: { flex: 1, cursor: 'auto' },
  // Content higher than the room above the keyboard scrolls.
  white: { maxHeight: '100%', backgroundColor: '#fff' },
  secondTap: { position: 'absolute', left: 0, right: 0, height: 2 * FINGER },
  transparent: { maxHeight: '100%', pointerEvents: 'box-none' },
});
