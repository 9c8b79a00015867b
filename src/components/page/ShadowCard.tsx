import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { CardView } from '#/components/page/CardView';
import { background_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';

interface Props {
  /** The padding above and below the content. */
  vertical?: 'middle' | 'large';
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A row of a list whose rows are cards. */
export function ShadowCard({ vertical = 'middle', onPress, style, children }: Props) {
  return (
    <View style={[styles.place, style]}>
      <CardView>
        {onPress ? (
          <Pressable
            role="button"
            onPress={onPress}
            style={({ pressed }) => [styles[vertical], pressed && styles.pressed]}
          >
            {children}
          </Pressable>
        ) : (
          <View style={styles[vertical]}>{children}</View>
        )}
      </CardView>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { paddingTop: whitespace, paddingHorizontal: whitespace_lg },
  middle: { paddingVertical: whitespace, paddingHorizontal: whitespace_lg },
  large: { padding: whitespace_lg },
  pressed: { backgroundColor: background_color },
});
