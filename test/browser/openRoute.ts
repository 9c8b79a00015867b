import type { Page } from 'playwright-core';

interface Fiber {
  memoizedProps?: { navigation?: { navigate?: (route: string, params?: object) => void } };
  child?: Fiber;
  sibling?: Fiber;
}

declare global {
  interface Window {
    /** What the opened screen handed back. */
    handedBack: unknown[];
  }
}

/**
 * Opens a screen without the way to it, as other screens do; `callback` names the parameter that takes its result.
 * What runs in the page is plain enough to need no help from the compiler.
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
