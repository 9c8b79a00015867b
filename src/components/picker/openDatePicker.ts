import { navigate } from '#/services/navigation/rootNavigation';

export interface DatePickerParams {
  /** Texts as `mode` writes them: "YYYY-MM-DD", or "YYYY-MM-DD HH:mm" for "datetime". */
  start?: string;
  end?: string;
  mode?: 'date' | 'datetime';
  /** The longest range in days, 30 unless given. */
  timeSpan?: number;
  startMinDate?: Date;
  startMaxDate?: Date;
  endMinDate?: Date;
  endMaxDate?: Date;
  hideStart?: boolean;
  hideEnd?: boolean;
  /** Not called when the user leaves without choosing. */
  onClose: (start: string, end: string) => void;
}

/** Lets the user choose the first and the last day of a range. */
export const openDatePicker = (params: DatePickerParams): void => navigate('common/date-picker', params);
