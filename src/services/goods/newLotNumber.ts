import dayjs from 'dayjs';
import { showLotNumber } from '#/services/goods/isLotItem';
import { getSession } from '#/services/session/session';

/** Returns a lot number from the day. The rule for shops with many lots a day adds the time. */
export const newLotNumber = (now: Date, rule: string | undefined): string =>
  dayjs(now).format(rule === '年月日时分秒' ? 'YYYYMMDDHHmmss' : 'YYYYMMDD');

/** Returns the number of a new lot, or an empty one for goods that aren't kept by lot. */
export const generateLotNumber = (itemCostMode: string | undefined): string =>
  showLotNumber(itemCostMode) ? newLotNumber(new Date(), getSession().setting.lotNumberAutoRule) : '';

/** A lot that is new to the back office. */
export interface NewLot {
  lotNumber: string;
  lotAmount: 0;
  itemNum: number;
  lotProducingDate: string;
}
