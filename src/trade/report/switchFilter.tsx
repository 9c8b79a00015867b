import { CheckRows } from '#/components/filter/CheckRows';
import type { ReportFilter } from '#/trade/report/report';

interface Options<Key extends string, State> extends Pick<ReportFilter, 'label' | 'isLocal' | 'isBelowFields'> {
  key: Key;
  /** The text beside the tick. */
  text: string;
  /** The values for on and off. Default: true, which is sent as "TRUE", and false, which isn't sent. */
  states?: readonly [on: State, off: State];
}

/** Returns a filter that can be turned on or off. */
export const switchFilter = <const Key extends string, State = boolean>({
  text,
  states: [on, off] = [true, false] as unknown as [State, State],
  ...field
}: Options<Key, State>): ReportFilter<Partial<Record<Key, State>>> => ({
  ...field,
  render: (values, change) => (
    <CheckRows
      options={[{ value: field.key, label: text }]}
      value={values[field.key] === on ? [field.key] : []}
      onChange={(ticked) => change(ticked.length ? on : off)}
    />
  ),
});
