import { useState } from 'react';
import { fixedRateRules, type LineOptions, ownRateRules, startLine } from '#/services/goods/lineRules';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';

export interface ItemStateOptions extends LineOptions {
  /** Off for lines that keep their own rate. */
  cascade?: boolean;
}

const findUnit = (unit: UnitOption | string, units?: UnitOption[]): UnitOption | undefined =>
  typeof unit === 'string' ? units?.find(({ label }) => label === unit) : unit;

/** A working copy of one line while its edit screen is open. It starts anew when the caller passes another line. */
export function useItemState<Line extends OrderLine>(line: Line, options: ItemStateOptions | boolean = {}) {
  const { cascade = true, ...rest } = typeof options === 'boolean' ? { cascade: options } : options;
  const rules = cascade ? fixedRateRules(rest) : ownRateRules(rest);

  const [held, setHeld] = useState(() => ({ source: line, working: startLine(line) }));
  const current = held.source === line ? held : { source: line, working: startLine(line) };
  if (current !== held) setHeld(current);

  const edit = (change: (working: Line) => Line) =>
    setHeld(({ source, working }) => ({ source, working: change(working) }));

  const handleChangeUnit = (unit: UnitOption | string, units?: UnitOption[]) => {
    const found = findUnit(unit, units);
    if (found) edit((working) => rules.changeUnit(working, found));
  };
  const handleChangePresentUnit = (unitName: string, units: UnitOption[]) => {
    const found = findUnit(unitName, units);
    if (found) edit((working) => rules.changePresentUnit(working, found));
    else console.warn('unit is not existed');
  };

  return [
    current.working,
    (next: Line) => edit(() => next),
    (useQty: number) => edit((working) => rules.changeUseQty(working, useQty)),
    (qty: number) => edit((working) => rules.changeQty(working, qty)),
    (usePrice: number) => edit((working) => rules.changeUsePrice(working, usePrice)),
    (price: number) => edit((working) => rules.changePrice(working, price)),
    handleChangeUnit,
    (lot: LotRecord, extra: Partial<Line> = {}) => edit((working) => rules.changeLot({ ...working, ...extra }, lot)),
    (money: number) => edit((working) => rules.changeMoney(working, money)),
    (presentUseQty: number) => edit((working) => rules.changePresentUseQty(working, presentUseQty)),
    handleChangePresentUnit,
    () => rules.adjustUseUnit(current.working),
  ] as const;
}
