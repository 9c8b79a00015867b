import { type Ref, useImperativeHandle, useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { round, sum } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import { type Booking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { ordered } from '#/trade/wholesale/booking/bookingLines';
import { CombinationSheet } from '#/trade/wholesale/booking/CombinationSheet';
import {
  type Combination,
  familyOf,
  findCombination,
  mayCombine,
  ORDERED_KIT,
} from '#/trade/wholesale/booking/combination';
import { QuantityEntry } from '#/trade/wholesale/booking/QuantityEntry';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

export interface AmountHandle {
  /** Calls `goOn` for goods that are ordered alone. For others it opens the sheet of their combination. */
  preCheck: (goOn: () => void) => void;
}

interface Props {
  booking: Booking;
  line: WholesaleLine;
  /** Receives the changed line, or all members of a combination, including those without a quantity. */
  onChange: (lines: WholesaleLine | WholesaleLine[]) => void;
  ref?: Ref<AmountHandle>;
}

/** The quantity of a wholesale line. Kits and graded goods are ordered on a sheet that shows their members. */
export function Amount({ booking, line, onChange, ref }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  // Undefined until the back office has replied, null for goods that are ordered alone.
  const [found, setFound] = useState<Combination | null>();
  const combination = mayCombine(line, setting, user) ? found : null;
  const [isOpen, setOpen] = useState(false);
  const { run: find } = useRequest(() => findCombination(line, booking.get().order));

  const preCheck = async (goOn: () => void) => {
    const known = combination === undefined ? await find() : combination;
    if (known === undefined) return;
    setFound(known);
    if (known) setOpen(true);
    else goOn();
  };
  useImperativeHandle(ref, () => ({ preCheck: (goOn) => void preCheck(goOn) }));

  const change = (itemUseQty: number) => {
    const report = () => onChange(ordered(line, itemUseQty));
    return combination === null ? report() : preCheck(report);
  };
  const Entry = line.itemType === ORDERED_KIT && setting.kitItemByFatherItemRequest ? KitEntry : QuantityEntry;
  return (
    <>
      <Entry line={line} booking={booking} enableInput={combination === null} onChange={change} />
      {isOpen && combination && (
        <CombinationSheet
          combination={combination}
          booking={booking}
          onConfirm={onChange}
          onClosed={() => setOpen(false)}
        />
      )}
    </>
  );
}

/** The quantity of a kit, which includes that of its parts. */
function KitEntry(props: Parameters<typeof QuantityEntry>[0]) {
  const { line, booking } = props;
  const { data: family = [] } = useLoad(() => familyOf(line.itemNum), [line.itemNum]);
  const { details } = useBookingOrder(booking);
  const members = details.filter(({ itemNum }) => family.includes(itemNum));
  return <QuantityEntry {...props} value={round(sum(members.map(({ itemUseQty }) => itemUseQty)), 3)} />;
}
