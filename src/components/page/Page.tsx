import type { ReactNode, Ref } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { commonStyles } from '#/components/theme/commonStyles';

interface Props {
  ref?: Ref<View>;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** The container of nearly every screen. */
export function Page({ ref, style, children }: Props) {
  return (
    <View ref={ref} style={[commonStyles.container, style]}>
      {children}
    </View>
  );
}
