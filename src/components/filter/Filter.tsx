import { AnyOf, OneOf, Picked } from '#/components/filter/controls';
import { FilterSheet } from '#/components/filter/FilterSheet';
import type { ControlProps, FilterField } from '#/components/filter/filterField';
import { $t } from '#/services/text/intl';

interface Props<Values extends object> {
  data: readonly FilterField<Values>[];
  value: Values;
  /** The values that "重置" restores. Default: the first option of every field. */
  defaultValue?: Values;
  /** Receives the values on "确定" and on "重置". */
  onConfirm: (values: Values) => void;
}

/** Chooses the control by the options and the value of the field. */
function Control<Values extends object>(props: ControlProps<Values>) {
  if (typeof props.field.group === 'function') return <Picked {...props} />;
  return Array.isArray(props.value) ? <AnyOf {...props} /> : <OneOf {...props} />;
}

/** The filter of a list. `FilterQuery` is the one for fields with a `type`. */
export function Filter<Values extends object>({ value, defaultValue, onConfirm, ...rest }: Props<Values>) {
  const firstOptions = (values: Values): Values => {
    const first = ({ key, group }: FilterField<Values>) => {
      if (!Array.isArray(group)) return undefined;
      // A field with several choices is reset to an empty list.
      return Array.isArray(values[key]) ? [] : (group[0]?.value ?? '');
    };
    return Object.fromEntries(rest.data.map((field) => [field.key, first(field)])) as Values;
  };

  return (
    <FilterSheet
      {...rest}
      value={value}
      control={Control<Values>}
      actions={(values, merge) => [
        {
          text: $t({ defaultMessage: '重置' }),
          type: 'light',
          onPress() {
            const initial = defaultValue ?? firstOptions(values);
            merge(initial);
            onConfirm(initial);
          },
        },
        { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: () => onConfirm(values) },
      ]}
    />
  );
}
