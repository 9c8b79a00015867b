import { useState } from 'react';
import { type LineSubject, lineOptions } from '#/services/documents/lineOptions';
import {
  fixedRateRules,
  type LineOptions,
  type LineRules,
  ownRateRules,
  startLine,
} from '#/services/documents/lineRules';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { useSession } from '#/services/session/session';

export interface ItemStateOptions extends LineOptions {
  /** Off for lines that keep their own rate. */
  cascade?: boolean;
}

const findUnit = (unit: UnitOption | string, units?: UnitOption[]): UnitOption | undefined =>
  typeof unit === 'string' ? units?.find(({ label }) => label === unit) : unit;

const rulesBy = ({ cascade = true, ...options }: ItemStateOptions): LineRules =>
  cascade ? fixedRateRules(options) : ownRateRules(options);

/**
 * A working copy of one line while its edit screen is open. It starts anew when the caller passes another line.
 * Options that depend on the line are given as a function of it, so that they follow each edit.
 */
export function useItemState<Line extends OrderLine>(
  line: Line,
  options: ItemStateOptions | boolean | ((working: Line) => ItemStateOptions) = {},
) {
  const rulesFor = (working: Line): LineRules => {
    if (typeof options === 'function') return rulesBy(options(working));
    return rulesBy(typeof options === 'boolean' ? { cascade: options } : options);
  };

  const [held, setHeld] = useState(() => ({ source: line, working: startLine(line) }));
  const current = held.source === line ? held : { source: line, working: startLine(line) };
  if (current !== held) setHeld(current);

  const edit = (change: (working: Line, rules: LineRules) => Line) =>
    setHeld(({ source, working }) => ({ source, working: change(working, rulesFor(working)) }));

  const handleChangeUnit = (unit: UnitOption | string, units?: UnitOption[]) => {
    const found = findUnit(unit, units);
    if (found) edit((working, rules) => rules.changeUnit(working, found));
  };
  const handleChangePresentUnit = (unitName: string, units: UnitOption[]) => {
    const found = findUnit(unitName, units);
    if (found) edit((working, rules) => rules.changePresentUnit(working, found));
    else console.warn('unit is not existed');
  };

  return [
    current.working,
    (next: Line) => edit(() => next),
    (useQty: number) => edit((working, rules) => rules.changeUseQty(working, useQty)),
    (qty: number) => edit((working, rules) => rules.changeQty(working, qty)),
    (usePrice: number) => edit((working, rules) => rules.changeUsePrice(working, usePrice)),
    (price: number) => edit((working, rules) => rules.changePrice(working, price)),
    handleChangeUnit,
    (lot: LotRecord, extra: Partial<Line> = {}) =>
      edit((working, rules) => rules.changeLot({ ...working, ...extra }, lot)),
    (money: number) => edit((working, rules) => rules.changeMoney(working, money)),
    (presentUseQty: number) => edit((working, rules) => rules.changePresentUseQty(working, presentUseQty)),
    handleChangePresentUnit,
    () => rulesFor(current.working).adjustUseUnit(current.working),
  ] as const;
}

/** The state of a line editor. The options of the rules come from the kind of document, the goods and the settings. */
export function useLineEdit<Line extends OrderLine>(opened: Line, subject: LineSubject) {
  const setting = useSession((state) => state.setting);
  const [line, setLine, useQty, qty, usePrice, price, unit, lot, money, presentUseQty, presentUnit, adjusted] =
    useItemState(opened, (working) => lineOptions(working, subject, setting));
  return {
    line,
    setLine,
    change: { useQty, qty, usePrice, price, unit, lot, money, presentUseQty, presentUnit },
    /** The line as it is to be stored. */
    adjusted,
  };
}
