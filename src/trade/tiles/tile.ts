import type { ReactElement } from 'react';
import type { ImageSourcePropType } from 'react-native';
import type { RouteName } from '#/services/navigation/routes';
import type { AppRight } from '#/services/rights/may';
import type { SessionState } from '#/services/session/session';

/** What a tile decides by. */
export type AppState = Pick<SessionState, 'user' | 'unionUser' | 'setting' | 'basicData' | 'preferences'>;

/** What a user needs to see and to open a tile. */
export type Control = AppRight & {
  /** Further conditions, each answering why it isn't met. */
  others?: ((state: AppState) => string | undefined)[];
};

/** A function of the app, on the pages that list them. */
export interface AppTile {
  /** The route that it opens, unless it has a `path`. */
  key: string;
  name: string;
  /** The name in Chinese, where `name` is translated: a company reads one operation log of all its users. */
  logName?: string;
  icon: ImageSourcePropType | ReactElement;
  control?: Control;
  /** The tile only exists where this holds. */
  filter?: (state: AppState) => boolean;
  /** Where it leads instead of `key`. */
  path?: (state: AppState) => { name: RouteName; params?: object };
  /** The last word before it opens. */
  beforeEnter?: (state: AppState) => boolean;
  /** Drawn, but refused when it is pressed. */
  disabled?: boolean;
}

export interface AppSection {
  /** The title in Chinese, whatever is spoken: by it companies place their own apps. */
  category: string;
  title: string;
  content: AppTile[];
  filter?: (state: AppState) => boolean;
  /** Tiles that depend on what the user has. */
  shortcuts?: (state: AppState) => AppTile[];
}
