import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export interface Params extends Outcome {
  /** Clears the saved draft when the page is shown. */
  needClear?: () => void;
}

/** Shows the result of a step in a price adjustment. */
function PriceResult(screen: ScreenProps<Params>) {
  const { needClear } = screen.route.params;
  useFocusEffect(useCallback(() => needClear?.(), [needClear]));
  return <RecordSaved {...screen} list="vio/supplier-price-adjust/orders" />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-price-adjust/result',
  component: PriceResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
