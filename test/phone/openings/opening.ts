import type { Routes } from '#/services/navigation/routes';
import type { AppOptions } from '#test/signedInApp';

/** What a screen needs to be opened, where it needs anything. */
export type Openings = {
  [Route in keyof Routes]?: Omit<AppOptions, 'params'> & { params?: Routes[Route] };
};
