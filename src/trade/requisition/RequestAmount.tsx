import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { useDocumentState } from '#/documents/documentStore';
import { OrderTerms } from '#/documents/OrderTerms';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Cart } from '#/trade/requisition/cart';
import { askForKit } from '#/trade/requisition/KitPopup';
import { knownKit, requestedKitOf } from '#/trade/requisition/kits';
import type { RequestGoods, RequestOrderLine } from '#/trade/requisition/requestLine';
import { allowedCount, FORCED } from '#/trade/requisition/requestQuantity';
import { keepPlace, putLines, quantityRules, type Requisition } from '#/trade/requisition/requisition';

const ASSEMBLED = 6;

/** How much is ordered. Goods that are put together count what was ordered of their parts. */
function orderedCount({ details }: Cart, line: RequestOrderLine): number {
  const isAssembled = getSession().setting.requestAssembleItem && line.itemType === ASSEMBLED;
  const parts = isAssembled ? details.filter(({ parentItemNum }) => parentItemNum === line.itemNum) : [];
  return round(sum(parts.map(({ count }) => count)), 3, 'halfUp') || line.count;
}

interface Props {
  requisition: Requisition;
  line: RequestOrderLine;
  posItemKits?: RequestGoods['posItemKits'];
  /** Gets the changed lines in place of the requisition. */
  onChange?: (lines: RequestOrderLine[]) => void;
}

/**
 * Changes the quantity of a line within its limits. The new quantity is there at once. It goes back to the old one
 * without a network, and where the goods turn out to belong to a kit, which is asked for then.
 */
export function useRequestCount({ requisition, line, posItemKits, onChange }: Props) {
  /** The line after the last change, and how all changes since the first one that isn't sure yet are taken back. */
  const unsure = useRef<{ takeBack: (isRemoved: boolean) => void; last: RequestOrderLine }>(undefined);
  const put = onChange ?? ((lines: RequestOrderLine[]) => putLines(requisition, lines));
  const { itemNum } = line;

  return async (wanted: number, kind: AmountChange): Promise<void> => {
    const allowed = allowedCount(line, wanted, kind, quantityRules(requisition.get(), line));
    if (typeof allowed === 'string') return Modal.error(allowed);
    if (allowed.notice) Modal.error(allowed.notice);
    if (allowed.count === orderedCount(requisition.get(), line)) return;
    const changed = { ...line, count: allowed.count };
    if (!knownKit(itemNum, requisition.get())) {
      const first = unsure.current?.takeBack;
      const takeBack = first ?? (onChange ? () => onChange([line]) : keepPlace(requisition, line));
      unsure.current = { takeBack, last: changed };
      put([changed]);
      // What is found out for the first change holds for those that follow it.
      if (first) return;
    }
    const settle = (holds: boolean): RequestOrderLine => {
      const { takeBack, last } = unsure.current ?? { last: changed };
      unsure.current = undefined;
      if (!holds) takeBack?.(!last.count);
      return last;
    };
    try {
      const kit = await requestedKitOf({ itemNum, posItemKits }, requisition.get());
      const wantedLine = settle(!kit);
      const lines = kit && (await askForKit({ requisition, kit, line: wantedLine }));
      if (lines) put(lines);
    } catch (error) {
      settle(false);
      tellFailure(error);
    }
  };
}

/** The quantity of a requisition's line. */
export function RequestAmount(props: Props) {
  const { requisition, line } = props;
  const change = useRequestCount(props);
  const value = useDocumentState(requisition, (cart) => orderedCount(cart, line));
  const { requestOrderType } = requisition.get();
  const multiple = (requestOrderType !== FORCED && line.dcmRequestMultiple) || 1;
  return (
    <View style={styles.amount}>
      {requestOrderType !== FORCED && <OrderTerms multiple={multiple} least={line.requestLowerLimit} />}
      <SetAmount
        {...quantityBounds('request', getSession().setting)}
        value={value}
        radix={multiple}
        enableInput={!knownKit(line.itemNum, requisition.get())}
        onChange={(wanted, kind) => void change(wanted, kind)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ amount: { alignItems: 'flex-end' } });
