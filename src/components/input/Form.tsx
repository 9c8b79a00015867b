import type { ReactNode } from 'react';
import { KeyboardAvoidingView, Platform, type StyleProp, type ViewStyle } from 'react-native';
import { useHeaderHeight } from '#/components/header/useHeaderHeight';
import { commonStyles } from '#/components/theme/commonStyles';

interface Props {
  style?: StyleProp<ViewStyle>;
  /** Added to the header's height. Given as `undefined`, the form begins at the top of the screen. */
  keyboardVerticalOffset?: number;
  children?: ReactNode;
}

/** How far below the top of the screen a form begins. */
export const keyboardOffset = (props: Props, headerHeight: number): number =>
  'keyboardVerticalOffset' in props && props.keyboardVerticalOffset == null
    ? 0
    : (props.keyboardVerticalOffset ?? 0) + headerHeight;

/** The container of a screen with input fields. It moves its content out of the way of the keyboard. */
export function Form(props: Props) {
  const { height } = useHeaderHeight();
  return (
    <KeyboardAvoidingView
      behavior={Platform.OS === 'ios' ? 'padding' : 'height'}
      keyboardVerticalOffset={keyboardOffset(props, height)}
      style={[commonStyles.container, props.style]}
    >
      {props.children}
    </KeyboardAvoidingView>
  );
}
