import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { periodFact } from '#/trade/mall/activity/activity';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

const MOST_SHOPS = 3;

/** What its card tells of a group chain or a quality group. */
export const groupListFacts = (row: GroupActivity): Fact[] => {
  const { min_product_price, max_product_price, branches } = row;
  const least = min_product_price ?? 0;
  const most = max_product_price ?? least;
  const shops = (branches ?? []).slice(0, MOST_SHOPS).map(({ id, name }) => `${id}|${name}`);
  return [
    [$t({ defaultMessage: '活动价格：' }), `¥${least === most ? least : `${least}-${most}`}`],
    [$t({ defaultMessage: '活动门店：' }), shops.join(',') + ((branches?.length ?? 0) > MOST_SHOPS ? '...' : '')],
    periodFact(row),
  ];
};
