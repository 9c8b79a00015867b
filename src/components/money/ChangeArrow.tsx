import { Image, StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import type { Direction } from '#/services/numbers/change';
import down from '#assets/img/card-data-down.png';
import up from '#assets/img/card-data-up.png';

/** Where a figure has gone. One that has stayed has no arrow. */
export const ChangeArrow = ({ direction }: { direction: Direction | undefined }) =>
  direction && <Image source={direction === 'up' ? up : down} style={styles.arrow} />;

const styles = StyleSheet.create({ arrow: { width: scaleSize(20), height: scaleSize(20) } });
