import { HeaderBack } from '#/components/header/HeaderBack';
import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

interface Props {
  /** The number of unsaved entries. */
  amount?: number;
  /** Leaves the screen. */
  onPress: () => void;
  /** Discards what was not saved. */
  clear: () => void;
}

/** A back button that asks before unsaved entries are discarded. @public */
export function HeaderLeave({ amount = 0, onPress, clear }: Props) {
  const leave = async () => {
    const question = $t({ defaultMessage: '返回将清除数据，是否继续?' });
    if (amount > 0 && !(await confirm(question, { type: 'clear', ok: $t({ defaultMessage: '确认' }) }))) return;
    onPress();
    clear();
  };
  return <HeaderBack onPress={() => void leave()} />;
}
