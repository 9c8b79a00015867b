import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable, type TouchableProps } from '#/components/button/Touchable';
import { useSlideGuard } from '#/components/hooks/useSlideGuard';

/** The smallest width and height that fingers hit reliably, in points. */
const LEAST = 44;

interface PressAreaProps extends Omit<TouchableProps, 'children' | 'hitSlop'> {
  children?: ReactNode;
}

/** Enlarges the press area of the button around it. */
export const PressReach = () => <View style={styles.area} />;

/**
 * A small button, whose press area is at least 44 points wide and high. The area overlaps what lies around it and takes
 * no room in the layout. Browsers ignore `hitSlop`.
 */
export const PressArea = ({ children, ...rest }: PressAreaProps) => (
  <Touchable {...rest}>
    <PressReach />
    {children}
  </Touchable>
);

/** A button that removes its row. A second tap doesn't remove the next row, which has slid under the finger. */
export function RemoveArea({ onPress, ...rest }: PressAreaProps) {
  const isMeant = useSlideGuard();
  return <PressArea {...rest} onPress={(event) => isMeant(event) && onPress?.(event)} />;
}

const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    top: '50%',
    left: '50%',
    width: '100%',
    height: '100%',
    minWidth: LEAST,
    minHeight: LEAST,
    transform: [{ translateX: '-50%' }, { translateY: '-50%' }],
  },
});
