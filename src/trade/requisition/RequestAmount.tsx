import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { useDocumentState } from '#/documents/documentStore';
import { OrderTerms } from '#/documents/OrderTerms';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { getSession } from '#/services/session/session';
import { askForKit } from '#/trade/requisition/KitPopup';
import { knownKit, orderedCount, requestedKitOf } from '#/trade/requisition/kits';
import type { RequestGoods, RequestOrderLine } from '#/trade/requisition/requestLine';
import { allowedCount, FORCED } from '#/trade/requisition/requestQuantity';
import { keepPlace, putLines, quantityRules, type Requisition } from '#/trade/requisition/requisition';

interface Props {
  requisition: Requisition;
  line: RequestOrderLine;
  posItemKits?: RequestGoods['posItemKits'];
  /** Receives the changed lines. Default: they are stored in the requisition. */
  onChange?: (lines: RequestOrderLine[]) => void;
}

/**
 * Returns a function that changes the quantity of a line within its limits. The new quantity is shown at once. It is
 * reverted without a network, or when the goods belong to a kit, whose quantities the user then enters.
 */
export function useRequestCount({ requisition, line, posItemKits, onChange }: Props) {
  /** The last change while the search for a kit runs. `takeBack` reverts all changes since it began. */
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
      // The search of the first change also decides about the later ones.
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

/** The stepper for the quantity of a line. */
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
