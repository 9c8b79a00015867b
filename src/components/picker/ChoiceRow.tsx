import type { ReactNode } from 'react';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { asText } from '#/components/text/asText';

interface Props {
  chosen: boolean;
  /** Several can be chosen, so every row shows its box; otherwise only the chosen one is ticked. */
  multiple?: boolean;
  /** Without it the row only shows the choice. */
  onPress?: () => void;
  children: ReactNode;
}

/** A row that is chosen by a press. */
export const ChoiceRow = ({ chosen, multiple = false, onPress, children }: Props) => (
  <ListItem
    role={multiple ? 'checkbox' : 'radio'}
    aria-checked={chosen}
    aria-disabled={!onPress}
    onPress={onPress}
    extra={(multiple || chosen) && <Check checked={chosen} />}
  >
    {asText(children, { size: 'h3', color: 'dark' })}
  </ListItem>
);
