import { pickFrom } from '#/components/picker/pickFrom';
import type { RouteName } from '#/services/navigation/routes';
import { type Option, optionsOf } from '#/services/text/sharedEnums';
import { offeredLevels } from '#/trade/till/priceAdjustment/adjustableLevels';
import { levelNames, type NoticeTime, noticeNames, type PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';

export const offeredLevelOptions = (): Option<PriceLevel>[] => {
  const offered = offeredLevels();
  return optionsOf(levelNames()).filter(({ value }) => offered.includes(value));
};
export const noticeOptions = (): Option<NoticeTime>[] => optionsOf(noticeNames());

/**
 * Lets the user choose some of a few values. Returns them in the order of the list, or undefined when the user cancels.
 */
async function pickSome<Value extends string>(
  route: Extract<RouteName, `retail/pos-price-adjustment/${string}`>,
  options: readonly Option<Value>[],
  chosen: readonly Value[],
): Promise<Value[] | undefined> {
  const value = options.filter((option) => chosen.includes(option.value));
  const picked = (await pickFrom<[Option<Value>[]]>(route, { value }))?.[0].map((option) => option.value);
  return picked && options.flatMap((option) => (picked.includes(option.value) ? option.value : []));
}

export const pickPriceLevels = (chosen: readonly PriceLevel[]): Promise<PriceLevel[] | undefined> =>
  pickSome('retail/pos-price-adjustment/select-adjustment-levels', offeredLevelOptions(), chosen);
export const pickNoticeTimes = (chosen: readonly NoticeTime[]): Promise<NoticeTime[] | undefined> =>
  pickSome('retail/pos-price-adjustment/select-notice-time-types', noticeOptions(), chosen);
