import { confirm } from '#/components/overlay/ask';
import type { DocumentCheck } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import type { TransferOutState } from '#/trade/transfer/out/transferOut';
import { checkTransferOutFee } from '#/trade/transfer/out/transferOutService';

/** Asks before a transfer charges its fees to a shop a second time. */
export const chargesOnce: DocumentCheck<TransferOutState> = async ({ order: { orderFid } }, { audit }) => {
  if (!audit || !(await checkTransferOutFee({ orderFid }))) return true;
  return confirm(
    $t({
      defaultMessage: '当前调出单已经生成了门店费用单，请检查对应门店费用单，确定将再次生成门店费用单，是否继续？',
    }),
  );
};
