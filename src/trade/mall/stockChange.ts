import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/** Stock is saved as a whole number: what was sold since the goods were opened must not be undone. */

interface Stock {
  /** As it was when the goods were opened. */
  opened: number;
  typed: number;
  now: number;
}
/** A stock that nobody has typed goes back as it is now. */
export const stockToSave = ({ opened, typed, now }: Stock): number => (typed === opened ? now : typed);
/** Asks where a typed stock would undo what was sold since. */
export const mayReplace = ({ opened, typed, now }: Stock): true | Promise<boolean> =>
  [typed, now].includes(opened) ||
  now === typed ||
  confirm($t({ defaultMessage: '商品库存已由{opened}变为{now}，是否仍改为{typed}？' }, { opened, now, typed }));
