import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { InputBar } from '#/components/input/InputBar';
import { mayDropChanges } from '#/components/overlay/ask';
import { Popup } from '#/components/overlay/Popup';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h2 } from '#/components/theme/themeTokens';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { $t } from '#/services/text/intl';

interface Props {
  value?: string;
  /** Receives changed notes after they are confirmed. */
  onChange?: (notes: string) => void;
}

/** The small button of a line that opens a sheet for its notes. */
export function EditNotes(props: Props) {
  const [isOpen, setIsOpen] = useState(false);
  const open = () => {
    deviceEvents.emit('KEYBOARD_WILL_SHOW');
    setIsOpen(true);
  };
  return (
    <View style={styles.place}>
      <PressArea aria-label={$t({ defaultMessage: '编辑备注' })} onPress={open}>
        <Icon name="message" size={font_size_h2} color="#838E8F" />
      </PressArea>
      {isOpen && <Sheet {...props} onClosed={() => setIsOpen(false)} />}
    </View>
  );
}

function Sheet({ value = '', onChange, onClosed }: Props & { onClosed: () => void }) {
  const [notes, setNotes] = useState(value);
  const [visible, setVisible] = useState(true);

  const close = () => setVisible(false);
  const leave = async () => {
    if (notes === value || (await mayDropChanges())) close();
  };
  const submit = () => {
    // Ignores a second press while the sheet is closing.
    if (!visible) return;
    close();
    if (notes !== value) onChange?.(notes.replace(/\n$/, ''));
  };

  return (
    <Popup visible={visible} onClose={() => void leave()} onAnimationEnd={(opened) => opened || onClosed()}>
      <InputBar
        autoFocus
        value={notes}
        onChangeText={setNotes}
        onConfirm={submit}
        // Enter confirms. React Native for browsers only supports the older `blurOnSubmit`.
        submitBehavior="blurAndSubmit"
        blurOnSubmit
        onSubmitEditing={submit}
        placeholder={$t({ defaultMessage: '输入备注内容' })}
        returnKeyType="done"
        returnKeyLabel={$t({ defaultMessage: '确定' })}
      />
    </Popup>
  );
}

const PLACE = scaleSize(30);

const styles = StyleSheet.create({
  place: { width: PLACE, height: PLACE, alignItems: 'center', justifyContent: 'center' },
});
