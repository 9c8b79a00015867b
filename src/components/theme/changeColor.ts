import { error_color, grey_color, primary_color } from '#/components/theme/themeTokens';
import type { Direction } from '#/services/numbers/change';

const COLORS: Record<Direction, string> = { up: primary_color, down: error_color, same: grey_color };

/** The colour of a change, the same wherever one is shown. What nobody knows looks like what has stayed. */
export const changeColor = (direction: Direction | undefined): string => COLORS[direction ?? 'same'];
