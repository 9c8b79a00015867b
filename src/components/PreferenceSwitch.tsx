import { SwitchItem } from '#/components/SwitchItem';
import { type Preferences, setItem } from '#/services/session/preferences';
import { dispatch, useSession } from '#/services/session/session';

/** The choices that are either on or off. */
type Flag = { [Key in keyof Preferences]: Preferences[Key] extends boolean ? Key : never }[keyof Preferences] & string;

interface Props {
  name: Flag;
  title: string;
}

/** A row that switches one of the user's choices on this device. */
export function PreferenceSwitch({ name, title }: Props) {
  const value = useSession(({ preferences }) => preferences[name]);
  return <SwitchItem title={title} value={value} onValueChange={(next) => dispatch(setItem({ [name]: next }))} />;
}
