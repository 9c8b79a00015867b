import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/** What somebody edits while others change it too: what was sold since it was opened must not be undone. */
export interface Edited<Value> {
  opened: Value;
  typed: Value;
  /** As it is now: see `seeNow`. */
  now?: Value;
}

/** A check that reads the value once more before it is saved, and hands it on as `now`. */
export const seeNow =
  <Value>(read: () => Promise<Value>) =>
  async (edited: Edited<Value>) => ({ doc: { ...edited, now: await read() }, next: 'goOn' as const });

/** One part of what is edited, such as the stock. */
export const partOf = <Value, Part>(
  { opened, typed, now = opened }: Edited<Value>,
  read: (value: Value) => Part,
): Required<Edited<Part>> => ({ opened: read(opened), typed: read(typed), now: read(now) });

/** A number is saved whole, not by how much it has changed. One that nobody has typed goes back as it is now. */
export const numberToSave = ({ opened, typed, now }: Required<Edited<number>>): number =>
  typed === opened ? now : typed;
/** Asks where a typed stock would undo what was sold since. */
export const askToReplace = ({ opened, typed, now }: Required<Edited<number>>): true | Promise<boolean> =>
  [typed, now].includes(opened) ||
  now === typed ||
  confirm($t({ defaultMessage: '商品库存已由{opened}变为{now}，是否仍改为{typed}？' }, { opened, now, typed }));
