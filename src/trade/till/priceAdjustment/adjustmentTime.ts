import dayjs from 'dayjs';
import { choose } from '#/components/overlay/ask';
import { dateWheels, fromWheels, toWheels } from '#/components/wheel/dateWheels';
import { pickColumns } from '#/components/wheel/pickColumns';
import type { DocumentCheck } from '#/documents/savedKind';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import type { PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';

/** Returns the start of a chosen day: the current time for today, midnight for other days. */
export function startOn(day: string, now = dayjs(serverNow())): string {
  return now.format('YYYY-MM-DD') === day ? now.format('YYYY-MM-DD HH:mm:ss') : `${day} 00:00:00`;
}

/** Returns whether the prices would end before they begin, such as in a draft that is continued days later. */
export const isOver = (
  { effectiveDate, invalidTime }: Pick<PriceAdjustmentDraft, 'effectiveDate' | 'invalidTime'>,
  now = dayjs(serverNow()),
): boolean => !!invalidTime && (!now.isBefore(invalidTime) || invalidTime <= effectiveDate);

/** Returns the days on which prices with this start may end. */
export function lastDays(effectiveDate: string) {
  const now = dayjs(serverNow());
  return {
    minDate: (now.isAfter(effectiveDate) ? now : dayjs(effectiveDate)).add(1, 'day').startOf('day').toDate(),
    maxDate: now.add(3, 'year').add(1, 'day').toDate(),
  };
}

/** Asks for a new end date if the old one has passed. */
export const endsLater: DocumentCheck<PriceAdjustmentDraft> = async (draft) => {
  if (draft.saved || !isOver(draft)) return true;
  const end = await choose($t({ defaultMessage: '失效日期已过，请重新选择' }), [
    { label: $t({ defaultMessage: '选择日期' }), value: 'later' },
    { label: $t({ defaultMessage: '永久有效' }), value: 'never' },
  ]);
  if (end === 'never') return { doc: { ...draft, invalidTime: '' }, next: 'again' };
  if (!end) return false;
  const limits = lastDays(draft.effectiveDate);
  const first = dayjs(limits.minDate);
  const chosen = await pickColumns({
    title: $t({ defaultMessage: '失效日期' }),
    columns: dateWheels('day', limits),
    value: toWheels(first, 'day', limits),
  });
  if (!chosen) return false;
  const invalidTime = startOn(fromWheels(first, chosen, limits).format('YYYY-MM-DD'));
  return { doc: { ...draft, invalidTime }, next: 'again' };
};
