/**
 * The parameter of a screen about a document: the key of an opened one, or undefined for the unfinished one of the
 * kind. The field is required, as without it typed data would go into the wrong document.
 */
export interface DocumentParams {
  doc: string | undefined;
}

/** Opens the unfinished document on its screen. */
export const THE_DRAFT: DocumentParams = { doc: undefined };

export interface NoParams {
  doc?: never;
}

/** The parameters of each screen. `npm run generate` adds every screen of the app, in `src/app/routes.ts`. */
export interface Routes {
  launch: NoParams;
}

export type RouteName = keyof Routes;

/** Routes that can't be opened without parameters. */
type Needing<Name extends RouteName> = Name extends RouteName
  ? Partial<Routes[Name]> extends Routes[Name]
    ? never
    : Name
  : never;

/** Parameters are optional if the screen needs none. A route from a table accepts any. */
type Opening<Name extends RouteName> = RouteName extends Name
  ? [params?: object]
  : [Needing<Name>] extends [never]
    ? [params?: Routes[Name]]
    : [params: Routes[Name]];

/** Opens a screen by its route: a misspelt route, or parameters that the screen doesn't take, don't compile. */
export type OpenScreen = <Name extends RouteName>(name: Name, ...params: Opening<Name>) => void;
