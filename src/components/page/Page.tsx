import { type ReactNode, type Ref, use, useMemo } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { FootContext, useFoot } from '#/components/page/foot';
import { commonStyles } from '#/components/theme/commonStyles';

interface Props {
  ref?: Ref<View>;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** The container of nearly every screen. Its content ends above the system's bar at the foot. */
export function Page({ ref, style, children }: Props) {
  const isInner = !!use(FootContext);
  const { bar, free } = useFoot();
  const paddingBottom = isInner ? 0 : bar;
  const foot = useMemo(() => ({ bar, free: isInner ? free : bar }), [bar, free, isInner]);
  return (
    <View ref={ref} style={[commonStyles.container, { paddingBottom }, style]}>
      <FootContext value={foot}>{children}</FootContext>
    </View>
  );
}
