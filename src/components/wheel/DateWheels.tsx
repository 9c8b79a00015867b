import type { Dayjs } from 'dayjs';
import { type DateLimits, type DatePrecision, dateWheels, fromWheels, toWheels } from '#/components/wheel/dateWheels';
import { Wheels } from '#/components/wheel/Wheels';

interface Props extends DateLimits {
  precision: DatePrecision;
  value: Dayjs;
  onChange: (date: Dayjs) => void;
  title?: string;
}

/** The wheels for a date, as part of a page. */
export const DateWheels = ({ precision, value, onChange, title, ...limits }: Props) => (
  <Wheels
    set={dateWheels(precision, limits)}
    value={toWheels(value, precision, limits)}
    title={title}
    onChange={(shown) => onChange(fromWheels(value, shown, limits))}
  />
);
