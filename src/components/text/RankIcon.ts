import first from '#assets/img/rank-1.png';
import second from '#assets/img/rank-2.png';
import third from '#assets/img/rank-3.png';

/** The medals beside the top three rows of a ranking list. */
export const RankIcon = [first, second, third];
