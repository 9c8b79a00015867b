import { getSession } from '#/services/session/session';

/** The regions whose clients the user looks after, joined by ",". */
export const ownRegions = (): string =>
  getSession()
    .user.regions.map(({ regionNum }) => regionNum)
    .join(',');

/** Returns the same for a wholesaler's staff, who only see their own clients. Other users see all. */
export const wholesalerRegions = (): string | undefined =>
  (getSession().user.wholesaleParam?.isWholeSaller && ownRegions()) || undefined;
