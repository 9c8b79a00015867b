import { useState } from 'react';
import { type ImageSourcePropType, type KeyboardTypeOptions, StyleSheet } from 'react-native';
import { TextField } from '#/components/input/TextField';
import { ModalRender } from '#/components/overlay/ModalRender';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_color_dark, font_size_h3, light_color, primary_color, whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import edit from '#assets/img/modal-edit.png';

export interface PromptOptions {
  defaultValue?: string;
  placeholder?: string;
  avatar?: ImageSourcePropType;
  /** A line above the field. */
  note?: string;
  keyboardType?: KeyboardTypeOptions;
  /** Typing replaces `defaultValue`. */
  selectsText?: boolean;
  /** Default: 10 characters. */
  maxLength?: number;
  /** Refuses an empty text. */
  required?: boolean;
  /** The message for a refused empty text. */
  requiredMsg?: string;
  /** Returns the fault of a text, and the dialog stays open. */
  check?: (text: string) => string | undefined;
  /** Reports the text even when it is unchanged. */
  defaultAllowCallback?: boolean;
  /** Called when the dialog is gone, however it was closed. */
  onClosed?: () => void;
}

interface Props extends PromptOptions {
  title: string;
  onChangeText?: (text: string) => void;
  /** Shows why the text is refused. */
  refuse: (message: string) => void;
}

export function PromptModal({
  title,
  onChangeText,
  defaultValue,
  placeholder,
  avatar = edit,
  note,
  keyboardType = 'default',
  selectsText,
  maxLength,
  required,
  requiredMsg,
  check,
  defaultAllowCallback,
  refuse,
  onClosed,
}: Props) {
  const [text, setText] = useState(defaultValue || '');
  const [visible, setVisible] = useState(true);
  const close = () => setVisible(false);

  const accepts = () => {
    const missing = !!required && !text;
    const problem = missing ? requiredMsg : check?.(text);
    if (problem) refuse(problem);
    return !missing && !problem;
  };
  const report = () => {
    if (text !== defaultValue || defaultAllowCallback) onChangeText?.(text);
  };
  const submit = () => {
    if (!visible || !accepts()) return;
    report();
    close();
  };

  return (
    <ModalRender
      title={title}
      avatar={avatar}
      visible={visible}
      onClose={close}
      // A press beside the field must not discard the typed text.
      maskClosable={text === (defaultValue || '')}
      onBack={close}
      onAnimationEnd={(opened) => opened || onClosed?.()}
      actions={[
        { text: $t({ defaultMessage: '取消' }) },
        { text: $t({ defaultMessage: '确定' }), beforeClose: accepts, onPress: report },
      ]}
      content={
        <>
          {!!note && (
            <Text size="h3" color="grey">
              {note}
            </Text>
          )}
          <TextField
            autoFocus
            aria-label={title}
            value={text}
            onChangeText={setText}
            onSubmitEditing={submit}
            blurOnSubmit={false}
            placeholder={placeholder}
            placeholderTextColor={light_color}
            keyboardType={keyboardType}
            selectTextOnFocus={selectsText}
            maxLength={maxLength || 10}
            returnKeyType="done"
            style={styles.field}
          />
        </>
      }
    />
  );
}

const styles = StyleSheet.create({
  field: {
    width: scaleSize(440),
    height: scaleSize(74),
    marginVertical: whitespace,
    paddingHorizontal: whitespace,
    paddingVertical: 0,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#bbb',
    borderRadius: scaleSize(8),
    outlineColor: primary_color,
    fontSize: font_size_h3,
    color: font_color_dark,
  },
});
