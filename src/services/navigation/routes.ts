/** A screen about an open document is told which one. */
export interface NoParams {
  doc?: string;
}

/** What each screen is opened with. `npm run screens` adds every screen of the app, in `src/app/routes.ts`. */
export interface Routes {
  launch: NoParams;
}

export type RouteName = keyof Routes;

type ParamsOf<Name extends RouteName> = Name extends keyof Routes ? Routes[Name] & NoParams : object;

/** Parameters may be left out where the screen needs none. Where the route is read from a table, any will do. */
type Opening<Name extends RouteName> = RouteName extends Name
  ? [params?: object]
  : NoParams extends ParamsOf<Name>
    ? [params?: ParamsOf<Name>]
    : [params: ParamsOf<Name>];

/** Opens a screen by its route: a misspelt route, or parameters that the screen doesn't take, don't compile. */
export type OpenScreen = <Name extends RouteName>(name: Name, ...params: Opening<Name>) => void;
