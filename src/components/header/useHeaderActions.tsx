import { useLayoutEffect } from 'react';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useLatest } from '#/components/hooks/useLatest';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * Shows buttons side by side in the title bar, or in a menu, for actions that depend on the state of the screen. The list
 * keeps its length. Without a list the title bar doesn't change.
 */
export function useHeaderActions(
  navigation: ScreenNavigation,
  actions: HeaderAction[] | undefined,
  { collapsed = false } = {},
): void {
  const latest = useLatest(actions);
  // Names the offered actions: unavailable ones leave the title bar, and a title may change with the user's choice.
  const offered = actions
    ?.map(({ title, disabled }) => (disabled ? '-' : '+') + (typeof title === 'string' ? title : ''))
    .join();
  useLayoutEffect(() => {
    if (offered === undefined) return;
    const buttons = latest.current!.map((action, index) => ({
      ...action,
      onPress: () => latest.current?.[index]?.onPress?.(),
    }));
    navigation.setOptions({ headerRight: () => <HeaderOperators collapsed={collapsed} actions={buttons} /> });
  }, [navigation, offered, collapsed, latest]);
}
