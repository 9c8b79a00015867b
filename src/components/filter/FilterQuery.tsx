import { AnyOf, OneOf, Picked } from '#/components/filter/controls';
import { FilterDurationPicker } from '#/components/filter/FilterDurationPicker';
import { type FilterEffects, FilterSheet } from '#/components/filter/FilterSheet';
import type { ControlProps, FilterField } from '#/components/filter/filterField';
import type { Duration } from '#/components/filter/getDuration';
import { $t } from '#/services/text/intl';

function DurationField<Values extends object>({ field, value, change }: ControlProps<Values>) {
  return (
    <FilterDurationPicker
      {...field.extraProps}
      complex={field.group !== undefined}
      value={value as Duration}
      onChange={change}
    />
  );
}

const controls = {
  radio: OneOf,
  checkbox: AnyOf,
  select: Picked,
  'multi-select': Picked,
  'duration-picker': DurationField,
};

function Control<Values extends object>(props: ControlProps<Values>) {
  const Chosen = props.field.type && controls[props.field.type];
  return Chosen ? <Chosen {...props} /> : null;
}

interface Props<Values extends object> {
  data: readonly FilterField<Values>[];
  value: Values;
  /** The values that "重置" reports. Default: `value`. */
  defaultValue?: Values;
  /** Receives the values on "确定" and on "重置". */
  onChange: (values: Values) => void;
  effects?: FilterEffects<Values>;
}

/** The filter of a list. The `type` of each field decides how it is drawn. */
export function FilterQuery<Values extends object>({ value, defaultValue = value, onChange, ...rest }: Props<Values>) {
  return (
    <FilterSheet
      {...rest}
      value={value}
      control={Control<Values>}
      actions={(values) => [
        { text: $t({ defaultMessage: '重置' }), type: 'gray', onPress: () => onChange(defaultValue) },
        { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: () => onChange(values) },
      ]}
    />
  );
}
