import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { endTyping } from '#/components/button/endTyping';
import { Touchable } from '#/components/button/Touchable';
import { asText } from '#/components/text/asText';
import { scaleSize } from '#/components/theme/sizeScale';

interface Props {
  /** Without it the content is drawn and cannot be pressed. */
  onPress?: () => void;
  /** Names a button without text. */
  'aria-label'?: string;
  /** The padding, which belongs to the press area. */
  style?: StyleProp<ViewStyle>;
  /** Drawn over the content. */
  badge?: ReactNode;
  children?: ReactNode;
}

/** The base of all buttons in a title bar. */
export function HeaderButton({ onPress, style, badge, children, ...rest }: Props) {
  return (
    <Touchable
      {...rest}
      role={onPress && 'button'}
      disabled={!onPress}
      onPressIn={endTyping}
      onPress={onPress}
      style={[styles.button, style]}
    >
      <View>
        {asText(children, { size: 'h3', color: '#fff', numberOfLines: 1 })}
        {badge}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { paddingVertical: scaleSize(20), paddingRight: scaleSize(30), paddingLeft: scaleSize(10) },
});
