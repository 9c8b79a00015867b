import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Form } from '#/components/input/Form';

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
