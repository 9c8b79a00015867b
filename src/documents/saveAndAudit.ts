import type { FooterAction } from '#/components/button/ButtonGroup';
import type { Press } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';

interface Options {
  maySave?: boolean;
  mayAudit?: boolean;
  /** There is nothing to save yet. */
  disabled?: boolean;
}

/** "保存" and "审核" at the foot of a document, as far as the user may. */
export const saveAndAudit = (
  submit: (press: Press) => unknown,
  { maySave = true, mayAudit = true, disabled }: Options = {},
): (FooterAction | false)[] => [
  maySave && {
    text: $t({ defaultMessage: '保存' }),
    type: 'warning',
    disabled,
    onPress: () => void submit({ audit: false }),
  },
  mayAudit && {
    text: $t({ defaultMessage: '审核' }),
    type: 'primary',
    disabled,
    onPress: () => void submit({ audit: true }),
  },
];
