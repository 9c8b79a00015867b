import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';

/** Begins a new document. Where it takes the place of an unfinished one, the user is asked first. */
export function replaceDraft(isUnfinished: boolean, begin: () => void): void {
  if (!isUnfinished) begin();
  else
    Modal.alert(
      $t({ defaultMessage: '注意' }),
      $t({ defaultMessage: '新建单据会清除未完成单据，请确认是否继续?' }),
      [{ text: $t({ defaultMessage: '取消' }) }, { text: $t({ defaultMessage: '确定' }), onPress: begin }],
      'error',
    );
}
