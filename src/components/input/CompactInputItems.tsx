import type { ComponentType, ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import type { FieldProps, Without } from '#/components/input/createInputItem';
import { ModalNumberInput } from '#/components/input/ModalNumberInput';
import { ModalTextInput } from '#/components/input/ModalTextInput';
import { CompactListItem } from '#/components/list/CompactListItem';
import { font_color_dark, font_size_h3, light_color, whitespace_xs } from '#/components/theme/themeTokens';

interface RowProps {
  title: string;
  /** Drawn in a second box, such as a choice of units. */
  extra?: ReactNode;
  /** Replaces the default style of the field. */
  style?: StyleProp<TextStyle>;
}

/** Creates a low row with a bordered input field, for screens with many rows. */
function compact<P extends FieldProps>(Field: ComponentType<P>) {
  return function CompactInputItem({ title, extra, style, ...rest }: RowProps & Without<P, keyof RowProps>) {
    const field = rest as unknown as P;
    return (
      <CompactListItem title={title} extra={extra}>
        <Field
          aria-label={title}
          placeholderTextColor={light_color}
          underlineColorAndroid="transparent"
          {...field}
          style={style ?? [styles.field, field.editable === false && styles.fixed]}
        />
      </CompactListItem>
    );
  };
}

export const CompactModalInputItem = compact(ModalNumberInput);
export const CompactModalTextInputItem = compact(ModalTextInput);

const styles = StyleSheet.create({
  field: {
    height: '100%',
    padding: 0,
    paddingRight: whitespace_xs,
    textAlign: 'right',
    fontSize: font_size_h3,
    color: font_color_dark,
    outlineWidth: 0,
  },
  fixed: { color: light_color },
});
