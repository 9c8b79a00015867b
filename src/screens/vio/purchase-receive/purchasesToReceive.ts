import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import type { DocumentQuery } from '#/documents/DocumentList';
import { goodsField, suppliedBranchField, supplierField } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { branchesAsked } from '#/trade/purchase/askedBranches';
import { getPurchaseOrders, type PurchaseOrderRow } from '#/trade/purchase/order/purchaseService';

export interface PurchaseFilter {
  dateType: Duration;
  /** 0 both, 1 no goods have arrived, 2 a part. */
  filterState: number;
  supplier?: Option<number>;
  goods?: Option<number>[];
  branch?: Option<number>;
}

export const usualPurchasesToReceive: PurchaseFilter = { dateType: PRESET.threeDays, filterState: 0 };

export const purchasesToReceiveFields = (): FilterField<PurchaseFilter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
  {
    key: 'filterState',
    type: 'radio',
    label: $t({ defaultMessage: '收货状态' }),
    group: [
      { value: 0, label: $t({ defaultMessage: '全部' }) },
      { value: 1, label: $t({ defaultMessage: '未收货' }) },
      { value: 2, label: $t({ defaultMessage: '部分收货' }) },
    ],
  },
  supplierField(),
  goodsField(),
  ...suppliedBranchField(),
];

const AUDITED = 2;

export function findPurchasesToReceive({
  page,
  limit,
  keywords,
  filter,
}: DocumentQuery<PurchaseFilter>): Promise<PurchaseOrderRow[]> {
  return getPurchaseOrders(page, limit, {
    branchNums: branchesAsked(filter.branch),
    ...timesOf(filter.dateType),
    orderFid: keywords,
    orderState: AUDITED,
    filterState: filter.filterState || '1,2',
    supplierNum: filter.supplier?.value,
    itemNums: filter.goods?.length ? filter.goods.map(({ value }) => value) : undefined,
  });
}
