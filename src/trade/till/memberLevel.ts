import { $t } from '#/services/text/intl';

/** Returns "V3", or the name for customers who aren't members when there is no rank. */
export const levelName = (rank: number | null | undefined): string =>
  typeof rank === 'number' ? `V${rank}` : $t({ defaultMessage: '非会员' });
