import { type ReactNode, use } from 'react';
import { Animated, Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { ModalView, type ModalViewProps } from '#/components/overlay/ModalView';
import { DashedBorder } from '#/components/page/DashedBorder';
import { AboveBar } from '#/components/page/foot';
import { asText } from '#/components/text/asText';
import { Icon } from '#/components/text/Icon';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { grey_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props
  extends Pick<ModalViewProps, 'visible' | 'onClose' | 'maskClosable' | 'animationType' | 'onAnimationEnd'> {
  title?: ReactNode;
  /** Shows a close button beside the title. It works even when the mask can't be pressed. */
  closeIcon?: boolean;
  children?: ReactNode;
  /** Drawn below the scrolling content. */
  footer?: ReactNode;
  /** The largest height of the content, as a fraction of the window's height. Higher content scrolls. */
  height?: number;
  /** Drawn in the dimmed space above the sheet. */
  extra?: ReactNode;
}

/** A sheet that rises from the foot of the screen. */
export function Popup({ title, closeIcon = false, children, footer, height = 0.5, extra, onClose, ...rest }: Props) {
  const { height: window } = useWindowDimensions();
  const paddingBottom = use(SafeAreaInsetsContext)?.bottom ?? 0;

  return (
    <ModalView
      {...rest}
      onClose={onClose}
      onBack={closeIcon ? onClose : undefined}
      role="dialog"
      aria-label={typeof title === 'string' ? title : undefined}
    >
      {(value) => (
        <View style={styles.screen}>
          <Animated.View style={[styles.extra, { opacity: Animated.divide(value, 100) }]}>{extra}</Animated.View>
          <Animated.View
            style={[
              styles.sheet,
              { paddingBottom, transform: [{ translateY: rising(value, window * (height + 0.2)) }] },
            ]}
          >
            {title || closeIcon ? (
              <>
                <View style={[styles.title, closeIcon && styles.besideClose]}>
                  {asText(title, { size: 'h3', color: 'dark', fontWeight: 'bold' })}
                  {closeIcon && (
                    <Pressable
                      role="button"
                      aria-label={$t({ defaultMessage: '关闭' })}
                      onPress={onClose}
                      style={styles.close}
                    >
                      <Icon name="close" size={CROSS} color={grey_color} />
                    </Pressable>
                  )}
                </View>
                <DashedBorder />
              </>
            ) : null}
            <AboveBar>
              <ScrollView keyboardShouldPersistTaps="handled" style={{ maxHeight: window * height }}>
                {children}
              </ScrollView>
              {footer}
            </AboveBar>
          </Animated.View>
        </View>
      )}
    </ModalView>
  );
}

const rising = (value: Animated.Value, from: number) =>
  value.interpolate({ inputRange: [0, 100], outputRange: [from, 0] });

const TOUCH = scaleSize(20);
const CROSS = scaleFont(30);

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'flex-end', overflow: 'hidden', pointerEvents: 'box-none' },
  extra: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  sheet: {
    flexShrink: 1,
    backgroundColor: '#fff',
    borderTopLeftRadius: scaleSize(12),
    borderTopRightRadius: scaleSize(12),
    overflow: 'hidden',
  },
  title: {
    minHeight: scaleSize(80),
    paddingVertical: scaleSize(20),
    paddingHorizontal: scaleSize(30),
    justifyContent: 'center',
  },
  besideClose: { paddingRight: scaleSize(20) + 2 * TOUCH + CROSS },
  close: { position: 'absolute', right: scaleSize(10), padding: TOUCH },
});
