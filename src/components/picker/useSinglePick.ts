import { useEffect, useEffectEvent, useRef } from 'react';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

export interface SinglePickParams<Item> {
  onSelect?: (item: Item) => void;
  /** Receives the item when there is no `onSelect`, and undefined when the screen closes without a choice. */
  onBack?: (item?: Item) => void;
}

/** For pickers where one tap chooses. The caller is informed exactly once, however the screen is closed. */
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
