import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props extends ScreenProps {
  placeholder: string;
  maxLength?: number;
  /** Says that the name is missing. Without it the button waits for a name. */
  missing?: string;
  save: (name: string) => Promise<unknown>;
}

/** The screen for a new record that only has a name. Closes when the name is saved. */
export function NewName({ navigation, route, placeholder, maxLength, missing, save }: Props) {
  const [name, setName] = useState('');
  const { run: confirm } = useRequest(() => save(name), { onSuccess: () => closeScreen(navigation, route) });
  return (
    <Form>
      <InputItem
        title={$t({ defaultMessage: '名称' })}
        placeholder={placeholder}
        required={!!missing}
        maxLength={maxLength}
        autoFocus
        selectTextOnFocus
        value={name}
        onChangeText={setName}
      />
      <ConfirmFooter
        disabled={!missing && !name.trim()}
        onPress={() => (missing && !name.trim() ? Modal.error(missing) : void confirm())}
      />
    </Form>
  );
}
