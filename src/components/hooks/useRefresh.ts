import { useEffect, useEffectEvent } from 'react';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/** Loads a screen again when another one has returned to it with the parameter `refresh` set to true. */
export function useRefresh(navigation: ScreenNavigation, load: () => void): void {
  const refresh = useEffectEvent((routeKey: string | undefined) => {
    const route = navigation.getState().routes.find(({ key }) => key === routeKey);
    if ((route?.params as { refresh?: boolean } | undefined)?.refresh !== true) return;
    navigation.setParams({ refresh: false });
    load();
  });
  useEffect(() => navigation.addListener('focus', ({ target }) => refresh(target)), [navigation]);
}
