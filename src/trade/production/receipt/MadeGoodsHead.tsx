import { List } from '#/components/list/List';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { InfoCard } from '#/documents/InfoCard';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import type { BranchProcessOrder } from '#/trade/production/receipt/branchProcess';

type Head = Omit<BranchProcessOrder, 'details' | 'attempt'>;

interface Props {
  order: Head;
  onChange: (changes: Partial<Pick<Head, 'orderDate' | 'memo'>>) => void;
}

/** The storehouse, day and user of an order for produced goods. A pending order can get another day and remark. */
export function MadeGoodsHead({ order, onChange }: Props) {
  const branch = [$t({ defaultMessage: '门店：' }), order.branchName] as const;
  const storehouse = [$t({ defaultMessage: '仓库：' }), order.storehouseName] as const;
  if (order.state.stateCode !== 1)
    return (
      <InfoCard
        facts={[
          [$t({ defaultMessage: '单号：' }), order.orderFid],
          branch,
          storehouse,
          [$t({ defaultMessage: '入库时间：' }), order.orderDate],
          [$t({ defaultMessage: '制单人：' }), joined(' ', order.creator, order.createTime)],
          [$t({ defaultMessage: '审核人：' }), joined(' ', order.auditor, order.auditTime)],
          [$t({ defaultMessage: '单据备注：' }), order.memo],
        ]}
      />
    );
  return (
    <>
      <InfoCard facts={[branch, storehouse]} />
      <List>
        <DatePickerItem
          required
          title={$t({ defaultMessage: '入库时间' })}
          mode="date"
          value={order.orderDate}
          onChange={(orderDate) => onChange({ orderDate })}
        />
      </List>
      <DocumentNotes memo={order.memo} onChangeMemo={(memo) => onChange({ memo })} />
    </>
  );
}
