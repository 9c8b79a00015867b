import { Image, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import first from '#assets/img/rank-1.png';
import second from '#assets/img/rank-2.png';
import third from '#assets/img/rank-3.png';

const MEDALS = [first, second, third];

/** The place of a row in a ranking, counted from 1. The first three have medals, and the others numbers of this size. */
export const Place = ({ rank, size = rank < 100 ? 36 : 26 }: { rank: number; size?: number }) => (
  <View style={styles.place}>
    {MEDALS[rank - 1] ? (
      <Image source={MEDALS[rank - 1]} aria-label={String(rank)} style={styles.medal} />
    ) : (
      <Text size={scaleFont(size)} color="#A1A1A1">
        {rank}
      </Text>
    )}
  </View>
);

const styles = StyleSheet.create({
  place: { minWidth: scaleSize(44), alignItems: 'center' },
  medal: { width: scaleSize(44), height: scaleSize(44) },
});
