import type { ReactNode } from 'react';
import type { Option } from '#/services/text/sharedEnums';

export type Options = readonly Option<unknown>[];

/** One block of a filter. `Values` is what the filter holds, by the keys of its fields. */
export interface FilterField<Values extends object> {
  key: keyof Values & string;
  /** The block's heading. */
  label: ReactNode;
  /** The control of the block, for `FilterQuery`. `Filter` chooses it by `group` and the value. */
  type?: 'radio' | 'checkbox' | 'select' | 'multi-select' | 'duration-picker';
  /**
   * The options, or a function of `optionPickers.ts`, which returns the choice, or undefined when the user leaves
   * without one. A "duration-picker" with any `group` offers days in the future.
   */
  group?: Options | ((values: Values) => Promise<unknown>);
  /** Draws the content of the block in place of the control. */
  render?: (values: Values, change: (value: Required<Values>[keyof Values]) => void) => ReactNode;
  /** Returns the changes of other fields after this one has changed, such as the storehouse of another branch. */
  after?: (values: Values) => Partial<Values>;
  /** For the "duration-picker". */
  extraProps?: { timeSpan?: number; exceptFuture?: boolean };
}

/** The props of a field's control. */
export interface ControlProps<Values extends object = Record<string, unknown>> {
  field: FilterField<Values>;
  values: Values;
  value: unknown;
  change: (value: unknown) => void;
}
