import { $t } from '#/services/text/intl';
import { byBranch, byGoods, goodsLabel } from '#/trade/report/groups';
import type { Report } from '#/trade/report/report';

/** What members have got for their points, by branch and by product. */
export const redemptionReport = (): Report => ({
  name: 'findConsumePoint',
  columns: [
    { key: 'consumePointPoint', name: $t({ defaultMessage: '累计兑换积分' }), precision: 0 },
    { key: 'consumePointAmount', name: $t({ defaultMessage: '兑换数量' }), precision: 0 },
    { key: 'consumePointCount', name: $t({ defaultMessage: '累计兑换次数' }), precision: 0 },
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
