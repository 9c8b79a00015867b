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

/** The price of the scanned goods, on the screen for scanning. */
export function ScannedPrice({ line, buyer, mayEdit, onChange }: Props) {
  const editable = !!line && mayEdit;
  const shownPrice = round(line?.itemUsePrice || 0, 4, 'halfUp');
  const shownMoney = round(line?.itemMoney || 0, 2, 'halfUp');
  const { run: price } = useRequest(async (typed: LineChange, itemPrice: number) => {
    // Refuses scans during the check, as they would change the quantity of the line that the price belongs to.
    const hearScans = refuseScans();
    try {
      if (await isPriceAllowed({ ...line!, itemPrice }, buyer, (lowest) => onChange({ price: lowest })))
        onChange(typed);
    } finally {
      hearScans();
    }
  });
  // A price that is confirmed unchanged doesn't count as typed, so promotions can still change it.
  const changePrice = (usePrice: number) => {
    if (line && usePrice !== shownPrice) void price({ usePrice }, quotient(usePrice, line.itemUseRate));
  };
  const changeMoney = (money: number) => {
    if (line?.itemQty && money !== shownMoney) void price({ money }, quotient(money, line.itemQty));
  };
  return (
    <>
      <CompactModalInputItem
        editable={editable}
        title={$t({ defaultMessage: '批发价' })}
        modalTitle={$t({ defaultMessage: '输入批发价' })}
        precision={4}
        value={shownPrice}
        onChangeText={changePrice}
        extra={line && $t({ defaultMessage: '元/{unit}' }, { unit: line.itemUseUnit })}
      />
      <CompactModalInputItem
        editable={editable}
        title={$t({ defaultMessage: '金额' })}
        modalTitle={$t({ defaultMessage: '输入金额' })}
        precision={2}
        value={shownMoney}
        onChangeText={changeMoney}
        extra={$t({ defaultMessage: '元' })}
      />
    </>
  );
}
