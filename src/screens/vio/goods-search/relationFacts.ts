import type { Fact } from '#/documents/DocumentRow';
import { authUser } from '#/services/rights/authority';
import { $t } from '#/services/text/intl';
import type { ItemSupplier } from '#/trade/goods/search/goodsQueryService';

/** The last purchase of a product from a supplier. Its price needs a right. */
export const relationFacts = (supplier: ItemSupplier, privileges: readonly string[]): Fact[] => [
  [$t({ defaultMessage: '门店：' }), supplier.branchName ?? ''],
  [
    $t({ defaultMessage: '最近进价：' }),
    `¥${authUser(privileges, '最近进价查询') ? (supplier.storeItemSupplierLastestPrice ?? '--') : '***'}`,
  ],
  [$t({ defaultMessage: '最近进货时间：' }), supplier.storeItemSupplierLastestTime ?? '--'],
];
