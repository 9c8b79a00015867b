import { HeaderBack } from '#/components/header/HeaderBack';
import { Modal } from '#/components/overlay/Modal';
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
  const leave = () => {
    onPress();
    clear();
  };
  const ask = () =>
    Modal.alert(
      $t({ defaultMessage: '提示' }),
      $t({ defaultMessage: '返回将清除数据，是否继续?' }),
      [{ text: $t({ defaultMessage: '取消' }) }, { text: $t({ defaultMessage: '确认' }), onPress: leave }],
      'clear',
    );
  return <HeaderBack onPress={amount > 0 ? ask : leave} />;
}
