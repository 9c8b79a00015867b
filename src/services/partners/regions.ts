import { getSession } from '#/services/session/session';

/** The regions whose clients the user looks after, joined by ",". */
export const ownRegions = (): string =>
  getSession()
    .user.regions.map(({ regionNum }) => regionNum)
    .join(',');

/** The same for a wholesaler's staff, who see no other clients. Everybody else sees all. */
export const wholesalerRegions = (): string | undefined =>
  (getSession().user.wholesaleParam?.isWholeSaller && ownRegions()) || undefined;
