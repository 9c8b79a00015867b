import { useRequest } from '#/components/hooks/useRequest';
import { CompactModalInputItem } from '#/components/input/CompactInputItems';
import { refuseScans } from '#/components/overlay/Layer';
import type { LineChange } from '#/services/documents/lineRules';
import { quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type Buyer, isPriceAllowed } from '#/trade/wholesale/lowestPrice';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  line: WholesaleLine | undefined;
  buyer: Buyer;
  mayEdit: boolean;
  /** Receives the typed price or amount, or the lowest price if the typed one was too low. */
  onChange: (typed: LineChange) => void;
}

/** Returns the function that hands on a typed price or amount, unless the price is too low. */
function usePriceCheck({ line, buyer, onChange }: Props) {
  const { run } = useRequest(async (typed: LineChange, itemPrice: number) => {
    // Refuses scans during the check, as they would change the quantity of the line that the price belongs to.
    const hearScans = refuseScans();
    try {
      if (await isPriceAllowed({ ...line!, itemPrice }, buyer, (lowest) => onChange({ price: lowest })))
        onChange(typed);
    } finally {
      hearScans();
    }
  });
  return run;
}

/** The price of the scanned goods, on the screen for scanning. */
export function ScannedPrice(props: Props) {
  const { line, mayEdit } = props;
  const price = usePriceCheck(props);
  const shown = round(line?.itemUsePrice || 0, 4, 'halfUp');
  // A price that is confirmed unchanged doesn't count as typed, so promotions can still change it.
  const change = (usePrice: number) => {
    if (line && usePrice !== shown) void price({ usePrice }, quotient(usePrice, line.itemUseRate));
  };
  return (
    <CompactModalInputItem
      editable={!!line && mayEdit}
      title={$t({ defaultMessage: '批发价' })}
      modalTitle={$t({ defaultMessage: '输入批发价' })}
      precision={4}
      value={shown}
      onChangeText={change}
      extra={line && $t({ defaultMessage: '元/{unit}' }, { unit: line.itemUseUnit })}
    />
  );
}

/** The money of the scanned line. */
export function ScannedMoney(props: Props) {
  const { line, mayEdit } = props;
  const price = usePriceCheck(props);
  const shown = round(line?.itemMoney || 0, 2, 'halfUp');
  const change = (money: number) => {
    if (line?.itemQty && money !== shown) void price({ money }, quotient(money, line.itemQty));
  };
  return (
    <CompactModalInputItem
      editable={!!line && mayEdit}
      title={$t({ defaultMessage: '金额' })}
      modalTitle={$t({ defaultMessage: '输入金额' })}
      precision={2}
      value={shown}
      onChangeText={change}
      extra={$t({ defaultMessage: '元' })}
    />
  );
}
