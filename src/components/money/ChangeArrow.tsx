import { Icon } from '#/components/text/Icon';
import { changeColor } from '#/components/theme/changeColor';
import { font_size } from '#/components/theme/themeTokens';
import type { Direction } from '#/services/numbers/change';

/** Where a figure has gone. One that nobody knows has no arrow. */
export const ChangeArrow = ({ direction }: { direction: Direction | undefined }) =>
  direction && (
    <Icon name={direction === 'down' ? 'sort-down' : 'sort-up'} size={font_size} color={changeColor(direction)} />
  );
