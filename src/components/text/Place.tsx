import { Image, StyleSheet, View } from 'react-native';
import { RankIcon } from '#/components/text/RankIcon';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';

/** The place of a row in a ranking, counted from 1. The first three have medals. */
export const Place = ({ rank }: { rank: number }) => (
  <View style={styles.place}>
    {RankIcon[rank - 1] ? (
      <Image source={RankIcon[rank - 1]} aria-label={String(rank)} style={styles.medal} />
    ) : (
      <Text size={scaleFont(rank < 100 ? 36 : 26)} color="#A1A1A1">
        {rank}
      </Text>
    )}
  </View>
);

const styles = StyleSheet.create({
  place: { minWidth: scaleSize(44), alignItems: 'center' },
  medal: { width: scaleSize(44), height: scaleSize(44) },
});
