import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Card } from '#/components/page/Card';
import { commonStyles } from '#/components/theme/commonStyles';

interface Props {
  /** Without it a press does nothing. */
  onPress?: () => void;
  /** Offered when the card is swiped to the left. Absent for lines that can't be removed. */
  onRemove?: () => void;
  footer?: ReactNode;
  children: ReactNode;
}

/** A line of a document in a column of cards. */
export const SwipeCard = ({ onPress, onRemove, footer, children }: Props) => (
  <View style={commonStyles.card}>
    <SwipeRow onRemove={onRemove}>
      <Card onPress={onPress} footer={footer}>
        {children}
      </Card>
    </SwipeRow>
  </View>
);
