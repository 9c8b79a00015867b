import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffectEvent } from 'react';
import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export interface Params extends Outcome {
  /** Clears the saved count. The unsaved count of another shelf stays. */
  clear?: () => void;
}

const ORDERS = 'vio/check-mission/check-orders';

/** Shows the result of a step in a counting task, and leads back to the list that it was taken from. */
function MissionResult(screen: ScreenProps<Params>) {
  const arrive = useEffectEvent(() => screen.route.params?.clear?.());
  useFocusEffect(useCallback(() => arrive(), []));
  const { routes } = screen.navigation.getState();
  const orders = routes.filter(({ name }) => name === ORDERS).at(-1);
  return <RecordSaved {...screen} list={orders ? ORDERS : 'vio/check-mission/missions'} at={orders?.params} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/result',
  component: MissionResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
