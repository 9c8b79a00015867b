import { CheckRows } from '#/components/filter/CheckRows';
import type { ReportFilter } from '#/trade/report/report';

interface Options extends Pick<ReportFilter, 'key' | 'label' | 'isLocal'> {
  /** Stands beside the tick. */
  text: string;
  /** What is held while it is on and while it is off. Default: true, which is sent as "TRUE", and false, which isn't sent. */
  states?: readonly [on: unknown, off: unknown];
}

/** A filter that is on or off. */
export const switchFilter = ({ text, states: [on, off] = [true, false], ...field }: Options): ReportFilter => ({
  ...field,
  render: (values, change) => (
    <CheckRows
      options={[{ value: field.key, label: text }]}
      value={values[field.key] === on ? [field.key] : []}
      onChange={(ticked) => change(ticked.length ? on : off)}
    />
  ),
});
