import type { Page } from 'playwright-core';

interface Fiber {
  memoizedProps?: { navigation?: { navigate?: (route: string, params?: object) => void } };
  child?: Fiber;
  sibling?: Fiber;
}

declare global {
  interface Window {
    /** The results of the opened screen. */
    handedBack: unknown[];
  }
}

/**
 * Opens a screen directly, as other screens do. `callback` names the parameter that takes its result. The function is
 * sent to the page, so it can't use anything outside of it.
 */
export const openRoute = (page: Page, route: string, callback: string, params: object = {}) =>
  page.evaluate(
    (given) => {
      const root = document.getElementById('root') as unknown as Record<string, Fiber>;
      const find = (fiber?: Fiber): Fiber | undefined =>
        fiber && (fiber.memoizedProps?.navigation?.navigate ? fiber : (find(fiber.child) ?? find(fiber.sibling)));
      const top = find(root[Object.keys(root).find((key) => key.startsWith('__reactContainer'))!]);
      window.handedBack = [];
      const hear = (result: unknown) => window.handedBack.push(result);
      const handler = Object.fromEntries([[given.callback, hear]]);
      top!.memoizedProps!.navigation!.navigate!(given.route, Object.assign(handler, given.params));
    },
    { route, callback, params },
  );
