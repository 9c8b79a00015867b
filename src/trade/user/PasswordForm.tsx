import type { Dispatch, SetStateAction } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import type { FormGroup } from '#/components/form/formRows';
import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';
import type { NewPassword } from '#/trade/user/passwordRows';

interface Props<Draft extends NewPassword> {
  draft: Draft;
  setDraft: Dispatch<SetStateAction<Draft>>;
  groups: readonly FormGroup<Draft>[];
  /** The account set, if the user belongs to the back office. */
  bookCode?: string;
  /** Whether the form can be submitted. Default: every field is filled in. */
  isComplete?: boolean;
  /** Runs when both entries of the new password match. */
  onSubmit: () => void;
}

export function PasswordForm<Draft extends NewPassword>(props: Props<Draft>) {
  const { draft, setDraft, groups, bookCode, isComplete = Object.values(draft).every(Boolean), onSubmit } = props;
  const submit = () => {
    if (bookCode !== undefined && !/^\d+$/.test(bookCode)) Modal.error($t({ defaultMessage: '账套号必须为数字' }));
    else if (draft.password !== draft.repeated) Modal.error($t({ defaultMessage: '两次密码输入不同' }));
    else onSubmit();
  };
  return (
    <FormPage draft={draft} onChange={setDraft} groups={groups}>
      <ConfirmFooter disabled={!isComplete} onPress={submit} />
    </FormPage>
  );
}
