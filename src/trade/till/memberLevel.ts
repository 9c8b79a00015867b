import { $t } from '#/services/text/intl';

/** "V3"; the level without a rank is that of everybody who isn't a member. */
export const levelName = (rank: number | null | undefined): string =>
  typeof rank === 'number' ? `V${rank}` : $t({ defaultMessage: '非会员' });
