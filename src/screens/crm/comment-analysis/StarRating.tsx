import { View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

const STARS = [1, 2, 3, 4, 5];

export const StarRating = ({ count }: { count: number }) => (
  <View role="img" aria-label={$t({ defaultMessage: '{grade}星' }, { grade: count })} style={{ flexDirection: 'row' }}>
    {STARS.map((star) => (
      <Text key={star} size={scaleSize(32)} color={star <= count ? '#EE4123' : '#EEEEEE'}>
        ★
      </Text>
    ))}
  </View>
);
