import type { FilterField } from '#/components/filter/filterField';

export type Filter = Record<string, unknown>;

/** The filter that was drawn last. `confirm` sets values like the user's "确定". */
export interface FilterPanel {
  state: Filter;
  fields: readonly FilterField<Filter>[];
  confirm: (values: Filter) => void;
}

type Choice = { value: unknown };
const record: Choice & { label: string } = { value: 7, label: '其他' };

/** Returns other values that a user could choose in a field. */
function choices({ key, type, group, render }: FilterField<Filter>, values: Filter): unknown[] {
  const now = values[key];
  const options: readonly Choice[] = Array.isArray(group) ? group : [record];
  if (type === 'duration-picker') return [['2026-10-01', '2026-10-02']];
  if (type === 'radio') return options.map(({ value }) => value).filter((value) => value !== now);
  if (type === 'select') return [...options];
  if (type) return options.map((option) => [option]);
  // A field with its own `render` may have its options in the drawn element.
  const drawn = render?.(values, () => {}) as { props?: { options?: Choice[] } } | undefined;
  if (Array.isArray(now)) return [[1, 2], [record], drawn?.props?.options?.map(({ value }) => value)];
  return typeof now === 'boolean' ? [!now] : ['2026-10-01', record];
}

/** Returns the filters that don't change the request. `ask` returns the request for some values. */
export async function idleFilters({ state, fields }: FilterPanel, ask: (values: Filter) => Promise<string>) {
  const idle: string[] = [];
  for (const field of fields) {
    let isSent = false;
    for (const value of choices(field, state))
      isSent ||= (await ask({ ...state, [field.key]: value })) !== (await ask({ ...state }));
    if (!isSent) idle.push(field.key);
  }
  return idle;
}
