import { useEffect, useEffectEvent, useRef } from 'react';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

export interface SinglePickParams<Item> {
  onSelect?: (item: Item) => void;
  /** Gets the item when there is no `onSelect`, and nothing when the screen closes without a pick. */
  onBack?: (item?: Item) => void;
}

/** For pickers where one tap chooses: whoever opened the screen hears once what came of it, however it is left. */
export function useSinglePick<Item>({ navigation, route }: ScreenProps<SinglePickParams<Item>>) {
  const { onSelect, onBack } = route.params ?? {};
  const hasPicked = useRef(false);

  const leave = useEffectEvent(() => {
    if (!hasPicked.current) onBack?.();
  });
  useEffect(() => () => leave(), []);

  return (item: Item): void => {
    if (hasPicked.current) return;
    hasPicked.current = true;
    (onSelect ?? onBack)?.(item);
    closeScreen(navigation, route);
  };
}
