import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Form } from '#/components/input/Form';
import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';

interface Props {
  fields: { password: string; repeated: string };
  /** The account set, where the user belongs to one of the back office. */
  bookCode?: string;
  disabled: boolean;
  /** Called when the new password was typed twice alike. */
  onSubmit: () => void;
  /** The rows. */
  children: ReactNode;
}

export function PasswordForm({ fields: { password, repeated }, bookCode, disabled, onSubmit, children }: Props) {
  const submit = () => {
    if (bookCode !== undefined && !/^\d+$/.test(bookCode)) Modal.error($t({ defaultMessage: '账套号必须为数字' }));
    else if (password !== repeated) Modal.error($t({ defaultMessage: '两次密码输入不同' }));
    else onSubmit();
  };
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">{children}</ScrollView>
      <ConfirmFooter disabled={disabled} onPress={submit} />
    </Form>
  );
}
