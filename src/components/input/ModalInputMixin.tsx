import { type ComponentType, useEffect, useEffectEvent, useState } from 'react';
import { type StyleProp, StyleSheet, type TextInputProps, type TextStyle, type ViewStyle } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { dark_color, font_size_h3, primary_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import edit from '#assets/img/modal-edit.png';

/** The field inside the dialog. An emptied one holds the empty text. */
export interface ModalFieldProps<Value> extends Omit<TextInputProps, 'value' | 'defaultValue' | 'onChangeText'> {
  value: Value | '' | undefined;
  onChangeText: (value: Value | '') => void;
}

interface Defaults<Value> {
  modalTitle: () => string;
  /** The value reported for an emptied field. */
  emptied: Value;
}

interface ModalInputProps<Value> extends Omit<TextInputProps, 'value' | 'defaultValue' | 'onChangeText'> {
  value?: string | number | null;
  /** Receives the confirmed value, even when it is unchanged. */
  onChangeText?: (value: Value) => void;
  /** The dialog's title. */
  modalTitle?: string;
  /** An empty value is not reported. */
  required?: boolean;
  /** The dialog begins empty, whatever the value. */
  startsEmpty?: boolean;
  /** A new object opens the dialog without a press. */
  asked?: object;
  /** The style of the value that is pressed. */
  style?: StyleProp<TextStyle>;
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === '';

/** Makes an input that shows its value as text and opens a dialog to change it, for the small screens of handhelds. */
export function ModalInputMixin<Value extends string | number, Rules extends object = object>(
  Field: ComponentType<ModalFieldProps<Value> & Rules>,
  { emptied, modalTitle: usualTitle }: Defaults<Value>,
) {
  return function ModalInput({
    value,
    onChangeText,
    placeholder,
    editable = true,
    modalTitle = usualTitle(),
    required = false,
    startsEmpty = false,
    asked,
    style,
    'aria-label': label = modalTitle,
    ...rules
  }: ModalInputProps<Value> & Rules) {
    const [showModal, setShowModal] = useState(false);
    const [working, setWorking] = useState<Value | ''>();

    const begun = startsEmpty ? undefined : ((value ?? undefined) as Value | '' | undefined);
    const open = () => {
      setWorking(begun);
      setShowModal(true);
    };
    const openWhenAsked = useEffectEvent(() => {
      if (asked) open();
    });
    useEffect(() => openWhenAsked(), [asked]);
    const close = () => setShowModal(false);
    const report = () => {
      if (working === undefined || (required && working === '')) return;
      onChangeText?.(working === '' ? emptied : working);
    };
    const submit = () => {
      if (!showModal) return;
      close();
      report();
    };

    const shown = isEmpty(value) ? placeholder : value;
    const { textAlign } = StyleSheet.flatten(style) ?? {};
    return (
      <>
        <Touchable
          role={editable ? 'button' : undefined}
          aria-label={editable ? [label, shown].filter((part) => !isEmpty(part)).join(' ') : undefined}
          disabled={!editable}
          onPress={open}
          style={[styles.area, style as StyleProp<ViewStyle>]}
        >
          <Text
            size="h3"
            color={editable && !isEmpty(value) ? 'dark' : 'light'}
            numberOfLines={1}
            style={{ textAlign }}
          >
            {shown}
          </Text>
        </Touchable>
        <Modal
          title={modalTitle}
          avatar={edit}
          visible={showModal}
          onClose={close}
          // A press beside the field must not discard the typed value.
          maskClosable={working === begun}
          onBack={close}
          actions={[
            { text: $t({ defaultMessage: '取消' }) },
            { text: $t({ defaultMessage: '确定' }), onPress: report },
          ]}
          content={
            <Field
              selectTextOnFocus
              {...(rules as unknown as Rules)}
              autoFocus
              aria-label={modalTitle}
              value={working}
              onChangeText={setWorking}
              onSubmitEditing={submit}
              returnKeyType="done"
              style={styles.field}
            />
          }
        />
      </>
    );
  };
}

/** The look of a field in a dialog. */
export const dialogField = {
  height: scaleSize(68),
  paddingVertical: scaleSize(12),
  borderWidth: 1,
  borderColor: '#ddd',
  borderRadius: scaleSize(6),
  textAlign: 'center',
  outlineColor: primary_color,
  fontSize: font_size_h3,
  color: dark_color,
} as const;

const styles = StyleSheet.create({
  area: { justifyContent: 'center' },
  field: { ...dialogField, width: '100%' },
});
