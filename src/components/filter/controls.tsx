import type { ControlProps, Options } from '#/components/filter/filterField';
import { Chip, ChipRow } from '#/components/input/Chip';
import { Radio } from '#/components/input/Radio';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

const optionsOf = <Values extends object>({ field }: ControlProps<Values>): Options =>
  Array.isArray(field.group) ? field.group : [];

const nameOf = <Values extends object>({ field }: ControlProps<Values>) =>
  typeof field.label === 'string' ? field.label : undefined;

/** One of the options. */
export function OneOf<Values extends object>(props: ControlProps<Values>) {
  return (
    <Radio.Group value={props.value} onChange={props.change} aria-label={nameOf(props)}>
      {optionsOf(props).map(({ value, label }) => (
        <Radio key={String(value)} value={value}>
          {label}
        </Radio>
      ))}
    </Radio.Group>
  );
}

/** Any of the options, in the order in which they were ticked. */
export function AnyOf<Values extends object>(props: ControlProps<Values>) {
  const ticked = (props.value ?? []) as Options;
  return (
    <ChipRow role="group" aria-label={nameOf(props)}>
      {optionsOf(props).map((option) => {
        const active = ticked.some(({ value }) => value === option.value);
        const toggle = () =>
          props.change(active ? ticked.filter(({ value }) => value !== option.value) : [...ticked, option]);
        return (
          <Chip key={String(option.value)} active={active} onPress={toggle}>
            {option.label}
          </Chip>
        );
      })}
    </ChipRow>
  );
}

/** The number of chips that a field shows of a long choice. */
const SHOWN = 9;

/** The chosen options as chips. A press on a chip removes its option. */
export function Picked<Values extends object>(props: ControlProps<Values>) {
  const { field, value, values, change } = props;
  const isList = Array.isArray(value);
  const picked = (isList ? value : value ? [value] : []) as Option<unknown>[];

  const choose = async () => {
    if (typeof field.group !== 'function') return;
    // A chooser that the user leaves returns undefined, or rejects.
    const chosen = await field.group(values).catch(() => undefined);
    if (chosen !== undefined) change(chosen);
  };

  return (
    <ChipRow role="group" aria-label={nameOf(props)}>
      {picked.slice(0, SHOWN).map((entry, index) => (
        <Chip
          key={`${entry.value}/${index}`}
          active
          onPress={() => change(isList ? picked.filter((other) => other !== entry) : undefined)}
        >
          {entry.label}
        </Chip>
      ))}
      <Chip role="button" onPress={choose}>
        {picked.length > SHOWN ? $t({ defaultMessage: '更多' }) : $t({ defaultMessage: '选择' })}
      </Chip>
    </ChipRow>
  );
}
