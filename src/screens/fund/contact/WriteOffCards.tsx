import type { ReactNode } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { InfoCard } from '#/documents/InfoCard';
import { yuanOrZero } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { queryContactRecord, type WriteOffRecord } from '#/trade/fund/contact/contactService';
import { writeOffWords } from '#/trade/fund/contact/fundDocument';

function WriteOffCard({ record }: { record: WriteOffRecord }) {
  const [total, settled] = writeOffWords(record);
  return (
    <InfoCard
      facts={[
        [$t({ defaultMessage: '单据编号' }), record.id],
        [total, yuanOrZero(record.total_amount)],
        [settled === total ? `${settled} ` : settled, yuanOrZero(record.amount)],
        [$t({ defaultMessage: '关联单据类型' }), inWords(record.quick_order_type)],
        [$t({ defaultMessage: '关联单据编号' }), record.ref_bill_nos?.join('\n') ?? '--'],
      ]}
    />
  );
}

interface Props {
  /** The number of the receipt or payment. */
  id: string;
  /** Shown when it has settled none. */
  empty: ReactNode;
}

/** Shows the documents that a receipt or a payment has settled. */
export function WriteOffCards({ id, empty }: Props) {
  const found = useLoad(() => queryContactRecord(id), [id]);
  return (
    <Loaded from={found} empty={empty}>
      {(records) => records.map((record) => <WriteOffCard key={record.id} record={record} />)}
    </Loaded>
  );
}
