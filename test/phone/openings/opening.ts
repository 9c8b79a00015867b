import type { Routes } from '#/services/navigation/routes';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import type { AppOptions } from '#test/signedInApp';

/** Documents are the unfinished ones, which `state` holds. */
type Unfinished<Params> = Params extends object ? Omit<Params, 'doc'> : never;

/** What a screen needs to be opened, where it needs anything. */
export type Openings = {
  [Route in keyof Routes]?: Omit<AppOptions, 'params'> & { params?: Unfinished<Routes[Route]> };
};

/** What every back office begins with. */
export const { world } = createBackOffice();
export const stored = (kind: string, asked: Fields = {}): Fields => {
  const documents = world.documents(kind);
  return documents.read(documents.find({ ...asked, limit: 1 })[0]!.orderFid);
};
