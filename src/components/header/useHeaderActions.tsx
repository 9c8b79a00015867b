import { useLayoutEffect } from 'react';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useLatest } from '#/components/hooks/useLatest';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * Puts buttons side by side into the title bar of a screen, for what depends on its state. The list keeps its length;
 * without one the title bar stays as it is.
 */
export function useHeaderActions(navigation: ScreenNavigation, actions: HeaderAction[] | undefined): void {
  const latest = useLatest(actions);
  const isWanted = !!actions;
  useLayoutEffect(() => {
    if (!isWanted) return;
    const buttons = latest.current!.map((action, index) => ({
      ...action,
      onPress: () => latest.current?.[index]?.onPress?.(),
    }));
    navigation.setOptions({ headerRight: () => <HeaderOperators collapsed={false} actions={buttons} /> });
  }, [navigation, isWanted, latest]);
}
