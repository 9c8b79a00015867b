import { useRef } from 'react';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Modal } from '#/components/overlay/Modal';
import { hasNetwork } from '#/services/http/network';
import { messageOf } from '#/services/http/reply';
import { round, sum } from '#/services/numbers/round';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { askForKit } from '#/trade/request/KitPopup';
import { type Kit, kitOf, knownKit } from '#/trade/request/kits';
import type { RequestGoods, RequestOrderLine } from '#/trade/request/requestLine';
import { allowedCount, FORCED } from '#/trade/request/requestQuantity';
import { linesOf, putLines, type Requisition } from '#/trade/request/requisition';

const ASSEMBLED = 6;

interface Props {
  requisition: Requisition;
  line: RequestOrderLine;
  posItemKits?: RequestGoods['posItemKits'];
  /** Gets the changed lines in place of the requisition. */
  onChange?: (lines: RequestOrderLine[]) => void;
}

/**
 * Changes the quantity of a line within its limits. The new quantity is there at once; goods that turn out to belong to a
 * kit go back to the old one, and the kit is asked for.
 */
export function useRequestCount({ requisition, line, posItemKits, onChange }: Props) {
  /** The quantity before the first change that a kit might take back. */
  const before = useRef<number>(undefined);
  const put = onChange ?? ((lines: RequestOrderLine[]) => putLines(requisition, lines));

  const askKit = async (kit: Kit, kind: AmountChange) => {
    const { itemNum } = line;
    const lines = await askForKit({ requisition, kit, itemNum, isAdded: kind === 'add' });
    if (lines) put(lines);
  };

  return async (wanted: number, kind: AmountChange): Promise<void> => {
    const rules = { setting: getSession().setting, orderType: requisition.get().requestOrderType };
    const allowed = allowedCount(line, wanted, kind, rules);
    if (typeof allowed === 'string') return Modal.error(allowed);
    const kit = knownKit(line.itemNum, requisition.get());
    if (kit) return askKit(kit, kind);
    if (allowed.notice) Modal.error(allowed.notice);
    if (allowed.count === line.count) return;
    before.current ??= line.count;
    put([{ ...line, count: allowed.count }]);
    try {
      if (!(await hasNetwork())) throw new Error($t({ defaultMessage: '网络连接异常' }));
      const belongs = await kitOf({ itemNum: line.itemNum, posItemKits }, requisition.get());
      const count = before.current;
      before.current = undefined;
      if (!belongs || count === undefined) return;
      put([{ ...line, count }]);
      await askKit(belongs, kind);
    } catch (error) {
      put([{ ...line, count: before.current ?? line.count }]);
      before.current = undefined;
      Modal.error(messageOf(error));
    }
  };
}

/** The quantity of a requisition's line. */
export function RequestAmount(props: Props) {
  const { requisition, line } = props;
  const change = useRequestCount(props);
  const isAssembled = useSession(({ setting }) => setting.requestAssembleItem) && line.itemType === ASSEMBLED;
  const { requestOrderType, ...cart } = requisition.get();
  const parts = isAssembled ? linesOf(cart).filter(({ parentItemNum }) => parentItemNum === line.itemNum) : [];
  const value = round(sum(parts.map(({ count }) => count)), 3, 'halfUp') || line.count;
  return (
    <SetAmount
      value={value}
      radix={(requestOrderType !== FORCED && line.dcmRequestMultiple) || 1}
      enableInput={!knownKit(line.itemNum, requisition.get())}
      onChange={(wanted, kind) => void change(wanted, kind)}
    />
  );
}
