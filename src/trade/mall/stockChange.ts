import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/** A value that others may change while it is edited. Sales since it was opened must not be undone. */
export interface Edited<Value> {
  opened: Value;
  typed: Value;
  /** The present value, read by `seeNow`. */
  now?: Value;
}

/** A check that reads the value again before it is saved, and adds it as `now`. */
export const seeNow =
  <Value>(read: () => Promise<Value>) =>
  async (edited: Edited<Value>) => ({ doc: { ...edited, now: await read() }, next: 'goOn' as const });

/** Returns one part of an edited value, such as the stock. */
export const partOf = <Value, Part>(
  { opened, typed, now = opened }: Edited<Value>,
  read: (value: Value) => Part,
): Required<Edited<Part>> => ({ opened: read(opened), typed: read(typed), now: read(now) });

/** Returns the number to save. An unchanged one is saved as it is now. */
export const numberToSave = <Value>({ opened, typed, now }: Required<Edited<Value>>): Value =>
  typed === opened ? now : typed;
/** Asks before a typed stock undoes sales since it was opened. */
export const askToReplace = ({ opened, typed, now }: Required<Edited<number>>): true | Promise<boolean> =>
  [typed, now].includes(opened) ||
  now === typed ||
  confirm($t({ defaultMessage: '商品库存已由{opened}变为{now}，是否仍改为{typed}？' }, { opened, now, typed }));
