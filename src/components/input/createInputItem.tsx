import type { ComponentType, ReactNode } from 'react';
import { Platform, type StyleProp, StyleSheet, type TextInputProps, type TextStyle } from 'react-native';
import { ListItem, type ListItemProps } from '#/components/list/ListItem';
import { NONE } from '#/components/text/orNone';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  font_color_dark,
  font_size_h3,
  light_color,
  whitespace_lg,
  whitespace_sm,
} from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface RowProps extends Pick<ListItemProps, 'extra' | 'styles' | 'required'> {
  title?: ReactNode;
  /** The field's own style. */
  style?: StyleProp<TextStyle>;
}

export type FieldProps = Pick<
  TextInputProps,
  | 'style'
  | 'editable'
  | 'placeholder'
  | 'placeholderTextColor'
  | 'returnKeyType'
  | 'underlineColorAndroid'
  | 'aria-label'
>;

/** `Omit` for each member of a union. */
export type Without<P, K extends PropertyKey> = P extends unknown ? Omit<P, K> : never;

/**
 * Creates a list row with an input field at its right end. Props that the row doesn't use go to the field. An empty
 * field shows a hint, or "--" where it can't be edited.
 */
export function createInputItem<P extends FieldProps>(Field: ComponentType<P>) {
  return function InputItem({
    title,
    extra,
    style,
    styles: own,
    required,
    ...rest
  }: RowProps & Without<P, keyof RowProps>) {
    const field = rest as unknown as P;
    return (
      <ListItem
        title={title}
        extra={extra}
        required={required}
        styles={{ body: [styles.body, typeof title === 'string' && styles.besideText], ...own }}
      >
        <Field
          aria-label={typeof title === 'string' ? title : undefined}
          placeholderTextColor={light_color}
          returnKeyType="done"
          underlineColorAndroid="transparent"
          {...field}
          placeholder={field.editable === false ? NONE : (field.placeholder ?? $t({ defaultMessage: '请输入' }))}
          style={[
            styles.field,
            extra !== undefined && styles.besideExtra,
            style,
            field.editable === false && styles.fixed,
          ]}
        />
      </ListItem>
    );
  };
}

const styles = StyleSheet.create({
  body: { paddingVertical: 0, paddingRight: 0 },
  // A long title wraps instead of taking the field's place.
  besideText: { minWidth: scaleSize(160) },
  field: {
    height: scaleSize(100),
    paddingVertical: whitespace_lg,
    paddingRight: whitespace_lg,
    // Extends the field to the screen's edge, so that it can be pressed there.
    marginRight: -whitespace_lg,
    borderBottomWidth: 0,
    outlineWidth: 0,
    textAlign: 'right',
    fontSize: font_size_h3,
    color: font_color_dark,
    // On a narrow phone a long hint ends in dots.
    textOverflow: 'ellipsis',
    // Browsers would put Chinese texts lower than the title.
    ...Platform.select<object>({ web: { lineHeight: '1.4' } }),
  } as TextStyle,
  besideExtra: { marginRight: whitespace_sm - whitespace_lg },
  fixed: { color: light_color },
});
