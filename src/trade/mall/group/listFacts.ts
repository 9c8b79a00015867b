import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { periodFact } from '#/trade/mall/activity/activity';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

const MOST_SHOPS = 3;

/** What its card tells of a group chain or a quality group. */
export const groupListFacts = (row: GroupActivity): Fact[] => {
  const { min_product_price: least = 0, max_product_price: most = least, branches } = row;
  const shops = (branches ?? []).slice(0, MOST_SHOPS).map(({ id, name }) => `${id}|${name}`);
  return [
    [$t({ defaultMessage: '活动价格：' }), `¥${least === most ? least : `${least}-${most}`}`],
    [$t({ defaultMessage: '活动门店：' }), shops.join(',') + ((branches?.length ?? 0) > MOST_SHOPS ? '...' : '')],
    periodFact(row),
  ];
};
