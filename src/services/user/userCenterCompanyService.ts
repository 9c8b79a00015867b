import { backOffice } from '#/services/http/calls';

const customize = backOffice('/user-center-v2/quorix.user.customize.config.', 'result');

const HOME_CARDS = 'APP_HOME_CONFIG';

/** A card of the home page, known by its Chinese name in every language, and its place from 1. */
export interface HomeCardPlace {
  card_name: string;
  sort_num: number;
}

/** In which order a user's home page shows its cards. */
export interface HomepageSetting {
  /** Absent until the user has saved an order. */
  id?: number;
  type?: string;
  content?: HomeCardPlace[];
}

/** Nothing when the user has never saved one. */
export const getHomepageSetting = customize.post<HomepageSetting | undefined>(`read?type=${HOME_CARDS}`);
export const saveHomepageSetting = customize.post<void, HomepageSetting>('save');
/** Gives everybody in the company the saved order. */
export const asyncHomepageSetting = customize.post<void, HomepageSetting>('company.sync');
