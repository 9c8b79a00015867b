import { useState } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { Icon } from '#/components/Icon';
import { Popup } from '#/components/Popup';
import { scaleSize } from '#/components/sizeScale';
import { Text } from '#/components/Text';
import {
  dark_color,
  font_size_h2,
  font_size_h3,
  light_color,
  primary_color,
  whitespace,
  whitespace_lg,
} from '#/components/themeTokens';
import { deviceEvents } from '#/services/deviceEvents';
import { $t } from '#/services/intl';

const LONGEST = 125;

interface Props {
  value?: string;
  /** Gets the notes when they were changed and confirmed. */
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
      <Pressable
        role="button"
        aria-label={$t({ defaultMessage: '编辑备注' })}
        onPress={open}
        style={({ pressed }) => [styles.area, pressed && styles.pressed]}
      >
        <Icon name="message" size={font_size_h2} color="#838E8F" />
      </Pressable>
      {isOpen && <Sheet {...props} onClosed={() => setIsOpen(false)} />}
    </View>
  );
}

/** Browsers put the cursor before a text that is already there. */
const writeOn = ({ target }: { target: unknown }) =>
  (target as Partial<HTMLTextAreaElement>).setSelectionRange?.(LONGEST, LONGEST);

function Sheet({ value, onChange, onClosed }: Props & { onClosed: () => void }) {
  const [notes, setNotes] = useState(value);
  const [visible, setVisible] = useState(true);

  const close = () => setVisible(false);
  const submit = () => {
    // While the sheet sinks, a second press must not report again.
    if (!visible) return;
    close();
    if (notes !== value) onChange?.((notes ?? '').replace(/\n$/, ''));
  };

  return (
    <Popup visible={visible} onClose={close} onAnimationEnd={(opened) => opened || onClosed()}>
      <View style={styles.sheet}>
        <View style={styles.box}>
          <TextInput
            autoFocus
            onFocus={writeOn}
            multiline
            // Enter confirms; browsers know this by its older name.
            submitBehavior="blurAndSubmit"
            blurOnSubmit
            onSubmitEditing={submit}
            aria-label={$t({ defaultMessage: '备注' })}
            placeholder={$t({ defaultMessage: '输入备注内容' })}
            placeholderTextColor={light_color}
            underlineColorAndroid="transparent"
            returnKeyType="done"
            returnKeyLabel={$t({ defaultMessage: '确定' })}
            maxLength={LONGEST}
            value={notes ?? ''}
            onChangeText={setNotes}
            style={styles.field}
          />
        </View>
        <Pressable role="button" onPress={submit} style={({ pressed }) => [styles.button, pressed && styles.pressed]}>
          <Text size="h3" color="#fff">
            {$t({ defaultMessage: '确定' })}
          </Text>
        </Pressable>
      </View>
    </Popup>
  );
}

const HEIGHT = scaleSize(74);
const AREA = scaleSize(80);
const PLACE = scaleSize(30);

const styles = StyleSheet.create({
  place: { width: PLACE, height: PLACE },
  area: {
    width: AREA,
    height: AREA,
    margin: (PLACE - AREA) / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
  sheet: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: whitespace,
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
    backgroundColor: '#fff',
  },
  box: {
    flex: 1,
    minHeight: HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: whitespace,
    borderRadius: HEIGHT / 2,
    backgroundColor: '#F4F4F4',
  },
  field: { padding: 0, fontSize: font_size_h3, color: dark_color, outlineWidth: 0 },
  button: {
    width: scaleSize(110),
    height: HEIGHT,
    borderRadius: HEIGHT / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: primary_color,
  },
});
