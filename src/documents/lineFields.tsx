import type { ReactNode } from 'react';
import { DropDown } from '#/components/picker/DropDown';
import { AS_PRICE, type NumberField } from '#/documents/LineEditor';
import { moneyInEditor } from '#/services/documents/lineMoney';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

type Change = (value: number) => void;

interface Edits {
  useQty: Change;
  usePrice: (value?: number) => void;
  qty: Change;
  price: (value?: number) => void;
  money: Change;
}

interface Look {
  /** The title of the quantity. */
  quantityTitle: string;
  /** Stands behind the quantity: the unit, or a choice of units. */
  unit: ReactNode;
  /** The user may not see what the goods cost. */
  hidden: boolean;
  /** Whether the user may change the prices; true unless given. */
  pricesEditable?: boolean;
}

/** The five numbers of a line, each of which follows from the others. */
export function lineFields(
  line: OrderLine,
  edits: Edits,
  { quantityTitle, unit, hidden, pricesEditable: editable = true }: Look,
): [useQty: NumberField, usePrice: NumberField, qty: NumberField, price: NumberField, money: NumberField] {
  const { itemUseQty, itemUsePrice, itemQty, itemPrice, itemUnit } = line;
  const priced = { hidden, editable };
  return [
    { title: quantityTitle, value: itemUseQty, onChange: edits.useQty, extra: unit },
    {
      title: $t({ defaultMessage: '单价' }),
      value: itemUsePrice,
      onChange: edits.usePrice,
      onClear: () => edits.usePrice(),
      ...AS_PRICE,
      ...priced,
    },
    { title: $t({ defaultMessage: '基本数量' }), value: itemQty, onChange: edits.qty, extra: itemUnit },
    {
      title: $t({ defaultMessage: '基本单价' }),
      value: itemPrice,
      onChange: edits.price,
      onClear: () => edits.price(),
      ...AS_PRICE,
      ...priced,
    },
    {
      title: $t({ defaultMessage: '金额' }),
      value: moneyInEditor(line),
      onChange: edits.money,
      precision: 2,
      required: true,
      unsigned: itemQty >= 0,
      ...priced,
    },
  ];
}

const unitsIn = (
  name: string,
  units: UnitOption[],
  editable: boolean,
  choose: (name: string) => unknown,
): ReactNode => (
  <DropDown
    value={name}
    data={units.map(({ label }) => ({ label, value: label }))}
    disabled={!editable}
    onChange={([chosen]) => void choose(chosen!)}
  />
);

/** The unit of a line, as a choice of those that its goods are counted in. */
export const unitChoice = (
  { itemUseUnit }: OrderLine,
  edits: { unit: (name: string, units: UnitOption[]) => unknown },
  units: UnitOption[],
  editable = true,
): ReactNode =>
  // Choosing the same unit again must keep its rate, which may come from the lot or the scale.
  unitsIn(itemUseUnit, units, editable, (name) => name !== itemUseUnit && edits.unit(name, units));

interface GiftEdits {
  presentUseQty: Change;
  presentUnit: (name: string, units: UnitOption[]) => void;
}

/** The quantity of free goods of a line, which may be counted in another of the goods' `units`. */
export const giftField = (
  { itemPresentUseQty, itemPresentUnit, itemUseUnit }: OrderLine,
  edits: GiftEdits,
  units: UnitOption[],
  editable = true,
): NumberField => ({
  title: $t({ defaultMessage: '赠品数量' }),
  value: itemPresentUseQty ?? 0,
  onChange: edits.presentUseQty,
  editable,
  extra: unitsIn(itemPresentUnit || itemUseUnit, units, editable, (name) => edits.presentUnit(name, units)),
});
