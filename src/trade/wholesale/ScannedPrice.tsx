import { CompactModalInputItem } from '#/components/input/CompactInputItems';
import { changeLine } from '#/services/documents/changeLine';
import type { LineChange } from '#/services/documents/lineRules';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  line: WholesaleLine | undefined;
  mayEdit: boolean;
  /** Takes the line with a price that the user has typed, or that follows from his money. */
  onPrice: (line: WholesaleLine) => void;
}

/** What the goods at hand cost, while they are scanned one after the other. */
export function ScannedPrice({ line, mayEdit, onPrice }: Props) {
  const editable = !!line && mayEdit;
  const shownPrice = round(line?.itemUsePrice || 0, 4, 'halfUp');
  const shownMoney = round(line?.itemMoney || 0, 2, 'halfUp');
  const change = (typed: LineChange) =>
    line && onPrice(changeLine({ ...line, hasOwnPrice: true }, typed, { kind: 'wholesale' }).line);
  // Confirmed as it was shown, a price isn't typed: promotions still change it.
  const changePrice = (usePrice: number) => {
    if (usePrice !== shownPrice) change({ usePrice });
  };
  const changeMoney = (money: number) => {
    if (line?.itemQty && money !== shownMoney) change({ money });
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
