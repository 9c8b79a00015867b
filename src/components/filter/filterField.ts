import type { ReactNode } from 'react';
import type { Option } from '#/services/constants/sharedEnums';

export type Options = readonly Option<unknown>[];

/** One block of a filter. `Values` is what the filter holds, by the keys of its fields. */
export interface FilterField<Values extends object> {
  key: keyof Values & string;
  /** The block's heading. */
  label: ReactNode;
  /** What the block is filled in with; `Filter` goes by `group` and the value instead. */
  type?: 'radio' | 'checkbox' | 'select' | 'multi-select' | 'duration-picker';
  /**
   * The options; or a function of `optionPickers.ts`, which returns what was chosen, as an option or a list of them, and
   * undefined where the user leaves without a choice. A "duration-picker" that has one at all offers days to come.
   */
  group?: Options | ((values: Values) => Promise<unknown>);
  /** Takes the place of the usual control. */
  render?: (values: Values, change: (value: Values[keyof Values]) => void) => ReactNode;
  /** What a change of this field changes besides: another branch has other storehouses. */
  after?: (values: Values) => Partial<Values>;
  /** For the "duration-picker". */
  extraProps?: { timeSpan?: number; exceptFuture?: boolean };
}

/** What draws a field. */
export interface ControlProps<Values extends object = Record<string, unknown>> {
  field: FilterField<Values>;
  values: Values;
  value: unknown;
  change: (value: unknown) => void;
}
