import type { FilterField } from '#/components/filter/filterField';
import { type Duration, timesOf } from '#/components/filter/getDuration';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import type { DocumentQuery } from '#/documents/DocumentList';
import { goodsField, suppliedBranchField, supplierField } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { branchesAsked } from '#/trade/purchase/askedBranches';
import { getReceiveOrder, getReceiveOrders, type ReceiptRow } from '#/trade/purchase/receipt/receiveService';
import type { ReturnOrder } from '#/trade/purchase/return/purchaseReturn';
import { returnOf } from '#/trade/purchase/return/returnLines';

export interface ReceiptFilter {
  dateType: Duration;
  supplier?: Option<number>;
  goods?: Option<number>[];
  branch?: Option<number>;
  /** Includes receipts that were already returned. */
  unReturnFlag: boolean;
}

export const usualReceiptsToReturn: ReceiptFilter = { dateType: PRESET.threeDays, unReturnFlag: false };

const withReturned = () => $t({ defaultMessage: '包含已退货单据' });

export const receiptsToReturnFields = (): FilterField<ReceiptFilter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
  supplierField(),
  goodsField(),
  ...suppliedBranchField(),
  {
    key: 'unReturnFlag',
    label: withReturned(),
    render: ({ unReturnFlag }, change) => (
      <SwitchBtn aria-label={withReturned()} value={unReturnFlag} onValueChange={change} />
    ),
  },
];

const AUDITED = 2;

export function findReceipts({ page, limit, keywords, filter }: DocumentQuery<ReceiptFilter>): Promise<ReceiptRow[]> {
  return getReceiveOrders(page, limit, {
    orderFid: keywords,
    ...timesOf(filter.dateType),
    orderState: AUDITED,
    supplierNums: filter.supplier?.value,
    branchNums: branchesAsked(filter.branch),
    itemNums: filter.goods?.length ? filter.goods.map(({ value }) => value).join(',') : undefined,
    unReturnFlag: !filter.unReturnFlag,
  });
}

/** Reads a receipt in the form of a return. */
export async function readReceiptAsReturn({ orderFid }: ReceiptRow): Promise<ReturnOrder> {
  const receipt = await getReceiveOrder(orderFid).catch((error) => {
    console.warn(error);
    throw new Error($t({ defaultMessage: '单据号{orderFid}查询失败' }, { orderFid }));
  });
  return returnOf(receipt, getSession().user.userName);
}
