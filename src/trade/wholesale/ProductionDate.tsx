import dayjs from 'dayjs';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { $t } from '#/services/text/intl';

interface Props {
  /** "YYYY-MM-DD HH:mm:ss" */
  value: string | undefined;
  /** Without it the day is only shown. */
  onChange?: (value: string) => void;
}

/** The day on which goods that come back were made. */
export const ProductionDate = ({ value, onChange }: Props) => (
  <DatePickerItem
    title={$t({ defaultMessage: '生产日期' })}
    mode="date"
    format="YYYY-MM-DD HH:mm:ss"
    defaultDate={dayjs().startOf('day')}
    value={value}
    disabled={!onChange}
    onChange={onChange}
  />
);
