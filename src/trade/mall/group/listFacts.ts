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
  const { min_product_price, max_product_price } = row;
  const least = min_product_price;
  const most = max_product_price ?? least;
  return [
    [
      $t({ defaultMessage: '活动价格：' }),
      `¥${least === most ? moneyText(least) : `${moneyText(least)}-${moneyText(most)}`}`,
    ],
    [$t({ defaultMessage: '活动门店：' }), shopsText(row, shopNames(row.branches ?? []))],
    periodFact(row),
  ];
};
