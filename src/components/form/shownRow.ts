import type { FormRow } from '#/components/form/formRows';

/** A row that only shows a value. */
export const shownRow = (title: string, value: string | number | null | undefined): FormRow<object> => ({
  type: 'text',
  title,
  value: String(value ?? ''),
  follow: () => ({}),
  locked: true,
});
