import dayjs from 'dayjs';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { $t } from '#/services/text/intl';

interface Props {
  /** "YYYY-MM-DD HH:mm:ss" */
  value: string | undefined;
  /** Without it the day is read-only. */
  onChange?: (value: string) => void;
}

/** The production date of returned goods. */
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
