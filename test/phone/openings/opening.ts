import type { Routes } from '#/services/navigation/routes';
import type { Options } from '#test/signedInApp';

/** What a screen needs to be opened, where it needs anything. */
export type Openings = {
  [Route in keyof Routes]?: Omit<Options, 'params'> & { params?: Routes[Route] };
};
