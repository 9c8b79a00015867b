import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { useDocumentState } from '#/documents/documentStore';
import { exactUseQty } from '#/services/goods/units';
import { round } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Booking, savedQtyOf } from '#/trade/wholesale/booking/booking';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { adjustedTo, entryBounds, heldToBounds, wantedQuantity } from '#/trade/wholesale/wholesaleQuantityRules';

interface Props {
  booking: Booking;
  line: WholesaleLine;
  /** Replaces the line's own quantity. */
  value?: number;
  enableInput?: boolean;
  onChange: (itemUseQty: number) => unknown;
}

/** The stepper of a wholesale line. `onChange` only receives quantities within the limits of the line. */
export function QuantityEntry({ booking, line, value = exactUseQty(line), enableInput, onChange }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const savedQty = useDocumentState(booking, (state) => savedQtyOf(line, state));
  const bounds = entryBounds(line, setting, user, savedQty);
  // Sold-out goods can't be ordered, but lines that already have them can still be reduced.
  if (!value && bounds.isCapped && !((line.itemInventoryQty ?? 0) > 0)) return null;

  const change = (typed: number, kind: AmountChange) => {
    const wanted = wantedQuantity(kind, typed, value, bounds);
    const { quantity, message, asksQuota } = heldToBounds(wanted, value, bounds, line.hasTips);
    if (message) Modal.error(message);
    else if (kind === 'input' && quantity !== undefined && round(quantity, 3) !== round(typed, 3))
      Toast.info(adjustedTo(quantity, line.itemUseUnit));
    if (quantity === undefined || quantity === value) return undefined;
    if (!asksQuota) return onChange(quantity);
    const question = $t({ defaultMessage: '超过促销限购数量，继续添加商品按原价批发' });
    return confirm(question).then((goesOn) => goesOn && onChange(quantity));
  };
  return <SetAmount radix={0} value={value} enableInput={enableInput} onChange={change} />;
}
