import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';

interface Question {
  title?: string;
  text: string;
}

/**
 * Asks before another document takes the place of one that holds counts: true goes on with what is there, false drops
 * it. A press beside the dialog answers nothing, and changes nothing.
 */
export const keepsDraft = ({ title, text }: Question): Promise<boolean | undefined> =>
  new Promise((resolve) =>
    Modal.alert(
      title ?? $t({ defaultMessage: '提示' }),
      text,
      [
        { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(false) },
        { text: $t({ defaultMessage: '确定' }), onPress: () => resolve(true) },
      ],
      'warning',
      { onClose: () => resolve(undefined) },
    ),
  );
