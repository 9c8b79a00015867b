import { UnfinishedFacts } from '#/documents/UnfinishedCard';
import { continueNewCount, whenDownloaded } from '#/screens/vio/stock-taking/newCount';
import { useMay } from '#/services/rights/may';
import { useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';

/** Shows the new order on the device, and opens it. Saved ones are in the list below. */
export function UnfinishedCount() {
  const draft = useStateOf(stockTakingSlice, ({ drafts }) => drafts.find(({ orderFid }) => !orderFid));
  const mayAdd = useMay('盘点单新增');
  if (!draft || !mayAdd) return null;
  return (
    <UnfinishedFacts
      facts={[
        [$t({ defaultMessage: '盘点仓库：' }), draft.storehouseName],
        [$t({ defaultMessage: '盘点类型：' }), inWords(draft.checkOrderScope)],
        [$t({ defaultMessage: '品项：' }), draft.details.length],
        [$t({ defaultMessage: '备注：' }), draft.orderMemo],
      ]}
      onResume={whenDownloaded(() => continueNewCount(draft))}
    />
  );
}
