/**
 * What a screen about a document is told: the key of an opened one, or undefined for the unfinished one of the kind. Nobody
 * may leave it out, or what is typed there ends in the wrong document.
 */
export interface DocumentParams {
  doc: string | undefined;
}

/** Opens a screen about a document with the unfinished one. */
export const THE_DRAFT: DocumentParams = { doc: undefined };

export interface NoParams {
  doc?: never;
}

/** What each screen is opened with. `npm run screens` adds every screen of the app, in `src/app/routes.ts`. */
export interface Routes {
  launch: NoParams;
}

export type RouteName = keyof Routes;

/** Those of the routes that can't be opened without parameters. */
type Needing<Name extends RouteName> = Name extends RouteName
  ? Partial<Routes[Name]> extends Routes[Name]
    ? never
    : Name
  : never;

/** Parameters may be left out where the screen needs none. Where the route is read from a table, any will do. */
type Opening<Name extends RouteName> = RouteName extends Name
  ? [params?: object]
  : [Needing<Name>] extends [never]
    ? [params?: Routes[Name]]
    : [params: Routes[Name]];

/** Opens a screen by its route: a misspelt route, or parameters that the screen doesn't take, don't compile. */
export type OpenScreen = <Name extends RouteName>(name: Name, ...params: Opening<Name>) => void;
