import type { Fact } from '#/documents/DocumentRow';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ItemSupplier } from '#/trade/goods/search/goodsQueryService';

/** Returns the facts of the last purchase of a product from a supplier. Its price requires a right. */
export const relationFacts = (supplier: ItemSupplier): Fact[] => [
  [$t({ defaultMessage: '门店：' }), supplier.branchName ?? ''],
  [
    $t({ defaultMessage: '最近进价：' }),
    `¥${may('最近进价查询') ? (supplier.storeItemSupplierLastestPrice ?? '--') : '***'}`,
  ],
  [$t({ defaultMessage: '最近进货时间：' }), supplier.storeItemSupplierLastestTime ?? '--'],
];
