import { type ComponentType, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { ButtonGroup, type FooterAction } from '#/components/button/ButtonGroup';
import type { ControlProps, FilterField } from '#/components/filter/filterField';
import { asText } from '#/components/text/asText';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';

/** Returns which fields are hidden for the given values. Hidden fields keep their values. */
export type FilterEffects<Values> = (values: Values) => { [Key in keyof Values]?: { visible: boolean } };

interface Props<Values extends object> {
  data: readonly FilterField<Values>[];
  /** The initial values. */
  value: Values;
  /** Draws fields without `render`. */
  control: ComponentType<ControlProps<Values>>;
  actions: (values: Values, merge: (more: Partial<Values>) => void) => FooterAction[];
  effects?: FilterEffects<Values>;
}

/** A form of chips, which scroll above the buttons. Changes take effect when they are confirmed. */
export function FilterSheet<Values extends object>({ data, value, control: Control, actions, effects }: Props<Values>) {
  const [values, setValues] = useState(value);
  const { height } = useWindowDimensions();

  const change = (field: FilterField<Values>, next: unknown) =>
    setValues((current) => {
      const changed = { ...current, [field.key]: next };
      return { ...changed, ...field.after?.(changed) };
    });
  const merge = (more: Partial<Values>) => setValues((current) => ({ ...current, ...more }));

  const visibility = effects?.(values);
  const blocks = (
    <View style={styles.blocks}>
      {data
        .filter(({ key }) => visibility?.[key]?.visible !== false)
        .map((field) => (
          <View key={field.key}>
            {asText(field.label, { size: 'h3', color: 'dark' })}
            {field.render ? (
              <View style={styles.custom}>{field.render(values, (next) => change(field, next))}</View>
            ) : (
              <Control field={field} values={values} value={values[field.key]} change={(next) => change(field, next)} />
            )}
          </View>
        ))}
    </View>
  );

  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled" style={{ maxHeight: height * 0.6 }}>
        {blocks}
      </ScrollView>
      <ButtonGroup actions={actions(values, merge)} />
    </>
  );
}

const styles = StyleSheet.create({
  blocks: { gap: whitespace, paddingTop: scaleSize(40), paddingBottom: whitespace, paddingHorizontal: whitespace_lg },
  custom: { marginTop: whitespace },
});
