import dayjs, { type Dayjs } from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { ListItem, type ListItemProps } from '#/components/list/ListItem';
import { type PickerProps, PickerRow } from '#/components/picker/PickerItem';
import { NONE } from '#/components/text/orNone';
import { clockWheels } from '#/components/wheel/clockWheels';
import { type DateLimits, type DatePrecision, dateWheels, fromWheels, toWheels } from '#/components/wheel/dateWheels';
import { usePick } from '#/components/wheel/usePick';

dayjs.extend(customParseFormat);

const DATES = {
  date: { precision: 'day', format: 'YYYY-MM-DD' },
  datetime: { precision: 'minute', format: 'YYYY-MM-DD HH:mm' },
  year: { precision: 'year', format: 'YYYY' },
  month: { precision: 'month', format: 'YYYY-MM' },
} satisfies Record<string, { precision: DatePrecision; format: string }>;

interface RowProps extends PickerProps, Pick<ListItemProps, 'title' | 'required'> {
  value?: string | null;
  onChange?: (value: string) => void;
  disabled?: boolean;
  /** Shown in a disabled row without a value. */
  extra?: string;
  /** Shown in other rows without a value; "请选择" unless given. */
  placeholder?: string;
}

interface DateProps extends RowProps, DateLimits {
  mode: keyof typeof DATES;
  /** The format of the value. The text of the row depends only on the mode. */
  format?: string;
  /** The initial position of the wheels without a value. */
  defaultDate?: Date | string | Dayjs;
}

interface TimeProps extends Omit<DateProps, 'mode'> {
  mode: 'time';
}

/** A form row for a date or a time, whose value is a text. */
export const DatePickerItem = (props: DateProps | TimeProps) =>
  props.mode === 'time' ? <TimeRow {...props} /> : <DateRow {...props} />;

/** The date in a text of the given form, or else of any standard form. */
function readDate(text: string | null | undefined, format: string): Dayjs | undefined {
  if (!text) return undefined;
  return [dayjs(text, format), dayjs(text)].find((date) => date.isValid());
}

/** Returns the text that a row shows for a value. */
export function dateText(mode: (DateProps | TimeProps)['mode'], value?: string | null, format?: string): string {
  if (mode === 'time') return value?.split(':').slice(0, 2).join(':') ?? '';
  const { format: shown } = DATES[mode];
  return readDate(value, format ?? shown)?.format(shown) ?? '';
}

function DateRow({ mode, value, format, onChange, defaultDate, minDate, maxDate, ...rest }: DateProps) {
  const { precision, format: shown } = DATES[mode];
  const limits = { minDate, maxDate };
  const current = readDate(value, format ?? shown);
  // Read when the wheels open, as the row may be on the screen past midnight.
  const start = () => current ?? dayjs(defaultDate).startOf(precision === 'minute' ? 'minute' : 'second');
  const pick = usePick<number>((chosen) => onChange?.(fromWheels(start(), chosen, limits).format(format ?? shown)));
  return (
    <Row
      {...rest}
      text={current?.format(shown)}
      onPress={(question) =>
        pick({ ...question, columns: dateWheels(precision, limits), value: toWheels(start(), precision, limits) })
      }
    />
  );
}

function TimeRow({ value, onChange, mode, format, defaultDate, minDate, maxDate, ...rest }: TimeProps) {
  const [hour, minute] = value?.split(':') ?? [];
  const pick = usePick<string>((chosen) => onChange?.(chosen.join(':')));
  return (
    <Row
      {...rest}
      text={hour && `${hour}:${minute}`}
      onPress={(question) =>
        pick({
          ...question,
          columns: clockWheels(),
          value: hour && minute ? [hour, minute] : [],
        })
      }
    />
  );
}

interface LookProps extends Omit<RowProps, 'value' | 'onChange'> {
  text?: string;
  onPress: (question: PickerProps & { title?: string }) => void;
}

function Row({ text, title, required, disabled, extra, placeholder, onPress, ...question }: LookProps) {
  if (disabled) {
    return <ListItem title={title} required={required} extra={text || extra || NONE} />;
  }
  const name = typeof title === 'string' ? title : undefined;
  return (
    <PickerRow
      title={title}
      required={required}
      placeholder={placeholder}
      extra={text || undefined}
      onPress={() => onPress({ ...question, title: name })}
    />
  );
}
