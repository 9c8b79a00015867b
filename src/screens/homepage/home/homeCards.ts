import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { getHomepageSetting, type HomeCardPlace, type HomepageSetting } from '#/services/user/userCenterCompanyService';

/** The cards of the home page in their usual order. They are stored by these names. */
const homeCards = ['待办事项', '常用应用', '常用数据', '公告', '通知'] as const;
export type HomeCardName = (typeof homeCards)[number];

const isHomeCard = (name: string): name is HomeCardName => homeCards.some((card) => card === name);

/** Returns the stored order. One without cards doesn't count, as the home page would be empty. */
export function savedCards(setting?: Pick<HomepageSetting, 'content'> | null): HomeCardPlace[] {
  const saved = [...(setting?.content ?? [])].sort((one, other) => one.sort_num - other.sort_num);
  return saved.some(({ card_name }) => isHomeCard(card_name))
    ? saved
    : homeCards.map((card_name, index) => ({ card_name, sort_num: index + 1 }));
}

/** Returns the cards of the home page in the order that this device has stored. */
export function shownCards(known: readonly string[] = []): readonly HomeCardName[] {
  const cards = known.filter(isHomeCard);
  return cards.length > 0 ? cards : homeCards;
}

/** Loads the user's order, which may have been saved on another device. The known one is used meanwhile. */
export async function renewHomeCards(): Promise<void> {
  const order = savedCards(await getHomepageSetting()).map(({ card_name }) => card_name);
  if (shownCards(order).join() !== shownCards(getSession().preferences.homeCards).join())
    dispatch(setPreferences({ homeCards: order }));
}
