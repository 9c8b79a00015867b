import type { FooterAction } from '#/components/button/ButtonGroup';
import type { Press } from '#/documents/saveDocument';
import { authUser } from '#/services/rights/authority';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Who may save a kind of document, and who may audit it. */
export interface SaveRights {
  make: string;
  audit: string;
}

interface Saving {
  rights: SaveRights;
  submit: (press: Press) => unknown;
  /** There is nothing to save yet. */
  isEmpty: boolean;
}

/** "保存" and "审核", as far as the user may. */
export function saveActions({ rights, submit, isEmpty: disabled }: Saving): (FooterAction | false)[] {
  const may = (right: string) => authUser(getSession().user.privileges, right);
  return [
    may(rights.make) && {
      text: $t({ defaultMessage: '保存' }),
      type: 'warning',
      disabled,
      onPress: () => void submit({ audit: false }),
    },
    may(rights.audit) && {
      text: $t({ defaultMessage: '审核' }),
      type: 'primary',
      disabled,
      onPress: () => void submit({ audit: true }),
    },
  ];
}
