import { useLayoutEffect } from 'react';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useLatest } from '#/components/hooks/useLatest';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/** Puts buttons side by side into the title bar. What they do may depend on the state of the screen. */
export function useHeaderActions(navigation: ScreenNavigation, actions: HeaderAction[]): void {
  const latest = useLatest(actions);
  useLayoutEffect(() => {
    const buttons = latest.current.map((action, index) => ({
      ...action,
      onPress: () => latest.current[index]?.onPress?.(),
    }));
    navigation.setOptions({ headerRight: () => <HeaderOperators collapsed={false} actions={buttons} /> });
  }, [navigation, latest]);
}
