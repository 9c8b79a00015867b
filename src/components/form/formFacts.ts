import { type FormGroup, type FormRow, valueIn } from '#/components/form/formRows';
import { dateText } from '#/components/picker/DatePickerItem';
import { type FieldNumber, writeNumber } from '#/components/text/numberText';
import { yesOrNo } from '#/services/text/yesOrNo';

/** Returns the text of a row that can't be edited. */
export function rowText<Draft>(row: FormRow<Draft>, value: unknown): string {
  if (row.type === 'choice' || row.type === 'link') return row.text ?? '';
  if (row.type === 'switch') return yesOrNo(value);
  if (row.type === 'text' && row.masked) return value ? '••••••' : '';
  if (row.type === 'date') return dateText(row.mode ?? 'date', value as string, row.format);
  if (row.type === 'number') {
    const written = writeNumber(value as FieldNumber, row.precision);
    return written && written + (row.unit ?? '');
  }
  // An empty option only asks for a choice, so its label isn't shown.
  if (row.type === 'options' && value !== '')
    return row.options.find((option) => option.value === value)?.label ?? row.placeholder ?? '';
  return String(value ?? '');
}

/** Returns the texts that the rows of a form show for a record, each with its title. */
export const formFacts = <Draft extends object>(
  draft: Draft,
  rows: FormGroup<Draft>['rows'],
): [title: string, value: string][] =>
  rows.flatMap((row) => (row && row.visible !== false ? [[row.title, rowText(row, valueIn(draft, row))]] : []));
