import { Icon } from '#/components/text/Icon';
import { changeColor } from '#/components/theme/changeColor';
import { font_size } from '#/components/theme/themeTokens';
import type { Direction } from '#/services/numbers/change';

/** The direction in which a figure has changed. Without a known change there is no arrow. */
export const ChangeArrow = ({ direction }: { direction: Direction | undefined }) =>
  direction && (
    <Icon name={direction === 'down' ? 'sort-down' : 'sort-up'} size={font_size} color={changeColor(direction)} />
  );
