import type { FilterField } from '#/components/filter/filterField';

export type Filter = Record<string, unknown>;

/** The filter of a list as it was drawn last. `confirm` does what the user's "确定" does. */
export interface FilterPanel {
  state: Filter;
  fields: readonly FilterField<Filter>[];
  confirm: (values: Filter) => void;
}

type Choice = { value: unknown };
const record: Choice & { label: string } = { value: 7, label: '其他' };

/** What a user could choose in place of what the filter holds. */
function choices({ key, type, group, render }: FilterField<Filter>, values: Filter): unknown[] {
  const now = values[key];
  const options: readonly Choice[] = Array.isArray(group) ? group : [record];
  if (type === 'duration-picker') return [['2026-10-01', '2026-10-02']];
  if (type === 'radio') return options.map(({ value }) => value).filter((value) => value !== now);
  if (type === 'select') return [...options];
  if (type) return options.map((option) => [option]);
  // What is drawn in a way of its own may tell its options, too.
  const drawn = render?.(values, () => {}) as { props?: { options?: Choice[] } } | undefined;
  if (Array.isArray(now)) return [[1, 2], [record], drawn?.props?.options?.map(({ value }) => value)];
  return typeof now === 'boolean' ? [!now] : ['2026-10-01', record];
}

/** The filters that a user sets in vain: `ask` tells what is requested with these values. */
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
