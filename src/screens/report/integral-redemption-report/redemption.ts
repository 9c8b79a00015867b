import { $t } from '#/services/text/intl';
import { byBranch, byGoods, goodsLabel } from '#/trade/report/groups';
import { count } from '#/trade/report/measures';
import type { Report } from '#/trade/report/report';

/** The report about goods that members have got for their points, by branch and by product. */
export const redemptionReport = (): Report => ({
  name: 'findConsumePoint',
  columns: [
    count('consumePointPoint', $t({ defaultMessage: '累计兑换积分' })),
    count('consumePointAmount', $t({ defaultMessage: '兑换数量' })),
    count('consumePointCount', $t({ defaultMessage: '累计兑换次数' })),
  ],
  groups: [
    byBranch(),
    byGoods({
      key: 'itemNum',
      title: $t({ defaultMessage: '商品排行' }),
      format: (label, row) => goodsLabel(label, row) || $t({ defaultMessage: '未命名' }),
    }),
  ],
});
