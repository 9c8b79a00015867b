import { type ReactNode, useContext } from 'react';
import type { SwitchProps } from 'react-native';
import { EntryListener } from '#/components/input/entry';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { ListItem } from '#/components/list/ListItem';

interface Props extends SwitchProps {
  title: ReactNode;
  children?: ReactNode;
}

/** A form row that is on or off. */
export function SwitchItem({ title, children, onValueChange, ...rest }: Props) {
  const hear = useContext(EntryListener);
  const turn = (value: boolean) => {
    hear?.();
    return onValueChange?.(value);
  };
  const name = typeof title === 'string' ? title : undefined;
  return (
    <ListItem title={title} extra={<SwitchBtn aria-label={name} {...rest} onValueChange={turn} />}>
      {children}
    </ListItem>
  );
}

/** The switch without its row. */
SwitchItem.Swtich = SwitchBtn;
