import type { ReactElement } from 'react';
import type { ImageSourcePropType } from 'react-native';
import type { RouteName } from '#/services/navigation/routes';
import type { AppRight } from '#/services/rights/may';
import type { SessionState } from '#/services/session/session';

/** The data that the conditions of a tile use. */
export type AppState = Pick<SessionState, 'user' | 'unionUser' | 'setting' | 'basicData' | 'preferences'>;

/** The rights and conditions for a tile. */
export type Control = AppRight & {
  /** Further conditions. Each returns why it isn't met. */
  others?: ((state: AppState) => string | undefined)[];
};

/** A function of the app, as a tile on the home page and similar pages. */
export interface AppTile {
  /** The route to open, unless `path` is set. */
  key: string;
  name: string;
  /** The Chinese name, if `name` is translated. The operation log uses it for all users of a company. */
  logName?: string;
  icon: ImageSourcePropType | ReactElement;
  control?: Control;
  /** Whether the tile exists for the user. */
  filter?: (state: AppState) => boolean;
  /** Returns the route to open instead of `key`. */
  path?: (state: AppState) => { name: RouteName; params?: object };
  /** Runs before the tile opens. Returns false to stop it. */
  beforeEnter?: (state: AppState) => boolean;
  /** Shows the tile, but doesn't open it. */
  disabled?: boolean;
}

export interface AppSection {
  /** The title in Chinese, whatever the language is. Companies choose the section for their own apps by it. */
  category: string;
  title: string;
  content: AppTile[];
  filter?: (state: AppState) => boolean;
  /** Returns tiles that depend on the user's data. */
  shortcuts?: (state: AppState) => AppTile[];
}
