/** What the frame around the screens needs to know of a tile. */
export interface RegisteredTile {
  name: string;
}

/** The tiles that the signed-in user has, by the route that they open. */
export const appMap = new Map<string, RegisteredTile>();
