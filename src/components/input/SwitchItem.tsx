import type { ReactNode } from 'react';
import type { SwitchProps } from 'react-native';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { ListItem } from '#/components/list/ListItem';

interface Props extends SwitchProps {
  title: ReactNode;
  children?: ReactNode;
}

/** A form row that is on or off. */
export function SwitchItem({ title, children, ...rest }: Props) {
  const name = typeof title === 'string' ? title : undefined;
  return (
    <ListItem title={title} extra={<SwitchBtn aria-label={name} {...rest} />}>
      {children}
    </ListItem>
  );
}

/** The switch without its row. */
SwitchItem.Swtich = SwitchBtn;
