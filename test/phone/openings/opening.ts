import type { Routes } from '#/services/navigation/routes';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import type { AppOptions } from '#test/signedInApp';

/** The documents are unfinished ones, from `state`. */
type Unfinished<Params> = Params extends object ? Omit<Params, 'doc'> : never;

/** The parameters and the state for a screen that needs them. */
export type Openings = {
  [Route in keyof Routes]?: Omit<AppOptions, 'params'> & { params?: Unfinished<Routes[Route]> };
};

/** The seeded data of every stand-in. */
export const { world } = createBackOffice();
export const stored = (kind: string, asked: Fields = {}): Fields => {
  const documents = world.documents(kind);
  return documents.read(documents.find({ ...asked, limit: 1 })[0]!.orderFid);
};
