import { Timer } from '#/components/page/Timer';
import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { awaitsShop, type GroupDistribution, isOrderingOver, pickEndText } from '#/trade/mall/arrival/arrival';

/** The time from which the shop can confirm goods, and the last time to fetch them. Future times are counted down. */
export const timeFacts = (row: GroupDistribution): (Fact | false)[] => [
  !!row.promotion_end &&
    awaitsShop(row) &&
    !isOrderingOver(row) && [
      $t({ defaultMessage: '距离可确认：' }),
      <Timer key="end" time={row.promotion_end} outOfTime={$t({ defaultMessage: '可确认' })} />,
    ],
  [
    $t({ defaultMessage: '提货截止时间：' }),
    row.pick_end ? <Timer key="pick" time={row.pick_end} outOfTime={row.pick_end} /> : pickEndText(row),
  ],
];
