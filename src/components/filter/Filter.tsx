import { AnyOf, OneOf, Picked } from '#/components/filter/controls';
import { FilterSheet } from '#/components/filter/FilterSheet';
import type { ControlProps, FilterField } from '#/components/filter/filterField';
import { $t } from '#/services/text/intl';

interface Props<Values extends object> {
  data: readonly FilterField<Values>[];
  value: Values;
  /** What "重置" goes back to: unless given, the first option of every field. */
  defaultValue?: Values;
  /** Gets the outcome of "确定" and of "重置". */
  onConfirm: (values: Values) => void;
  scrollable?: boolean;
}

/** What a field is filled in with shows from its options and its value. */
function Control<Values extends object>(props: ControlProps<Values>) {
  if (typeof props.field.group === 'function') return <Picked {...props} />;
  return Array.isArray(props.value) ? <AnyOf {...props} /> : <OneOf {...props} />;
}

/** Narrows a list. `FilterQuery` does the same for fields that say their type. */
export function Filter<Values extends object>({ value, defaultValue, onConfirm, ...rest }: Props<Values>) {
  const firstOptions = (values: Values): Values => {
    const first = ({ key, group }: FilterField<Values>) => {
      if (!Array.isArray(group)) return undefined;
      // A field of several choices stays one.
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
