import dayjs from 'dayjs';

/** Lots are numbered by the day, or by the second where many arrive in one. */
export const newLotNumber = (now: Date, rule: string | undefined): string =>
  dayjs(now).format(rule === '年月日时分秒' ? 'YYYYMMDDHHmmss' : 'YYYYMMDD');

/** A lot that the back office doesn't know yet. */
export interface NewLot {
  lotNumber: string;
  lotAmount: 0;
  itemNum: number;
  lotProducingDate: string;
}
