import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { getHomepageSetting, type HomeCardPlace } from '#/services/userCenter/userCenterCompanyService';

/** The cards of the home page in their order, until the user has arranged them. They are stored by these names. */
export const homeCards = ['待办事项', '常用应用', '常用数据', '公告', '通知'] as const;
export type HomeCardName = (typeof homeCards)[number];

export const defaultHomeCards = (): HomeCardPlace[] =>
  homeCards.map((card_name, index) => ({ card_name, sort_num: index + 1 }));

/** Takes up the order that the user has saved, maybe on another device. The one known so far stands meanwhile. */
export async function renewHomeCards(): Promise<void> {
  const setting = await getHomepageSetting();
  const order = [...(setting?.content ?? defaultHomeCards())]
    .sort((one, other) => one.sort_num - other.sort_num)
    .map(({ card_name }) => card_name);
  const known = getSession().preferences.homeCards ?? homeCards;
  if (order.join() !== known.join()) dispatch(setPreferences({ homeCards: order }));
}
