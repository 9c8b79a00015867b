import type { Fact } from '#/documents/DocumentRow';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { type Named, periodFact } from '#/trade/mall/activity/activity';
import { shopsText } from '#/trade/mall/activity/activityTexts';
import type { ListedGroup } from '#/trade/mall/group/groupActivity';

const MOST_SHOPS = 3;

const shopNames = (branches: readonly Named[]): string =>
  branches
    .slice(0, MOST_SHOPS)
    .map(({ id, name }) => joined('|', id, name))
    .join(',') + (branches.length > MOST_SHOPS ? '...' : '');

/** The facts of a group chain or quality group on its card. */
export const groupListFacts = (row: ListedGroup): Fact[] => {
  const { min_product_price: least, max_product_price: most = least } = row;
  const branches = row.branches ?? [];
  // Activities for all shops name none.
  const branch_range_type = branches.length ? row.branch_range_type : 'ALL';
  return [
    [
      $t({ defaultMessage: '活动价格：' }),
      `¥${least === most ? moneyText(least) : `${moneyText(least)}-${moneyText(most)}`}`,
    ],
    [$t({ defaultMessage: '活动门店：' }), shopsText({ branch_range_type, branches }, shopNames(branches))],
    periodFact(row),
  ];
};
