import { error_color, grey_color, primary_color } from '#/components/theme/themeTokens';
import type { Direction } from '#/services/numbers/change';

const COLORS: Record<Direction, string> = { up: primary_color, down: error_color, same: grey_color };

/** Returns the colour of a change, the same on all screens. An unknown change has the colour of an unchanged figure. */
export const changeColor = (direction: Direction | undefined): string => COLORS[direction ?? 'same'];
