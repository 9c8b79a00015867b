import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/ConfirmFooter';
import { Form } from '#/components/Form';

interface Props {
  disabled: boolean;
  onSubmit: () => void;
  /** The rows. */
  children: ReactNode;
}

export const PasswordForm = ({ disabled, onSubmit, children }: Props) => (
  <Form>
    <ScrollView keyboardShouldPersistTaps="handled">{children}</ScrollView>
    <ConfirmFooter disabled={disabled} onPress={onSubmit} />
  </Form>
);
