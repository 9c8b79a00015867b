import { at, SettingItem } from '#/components/page/SettingsPage';
import type { Preferences } from '#/services/session/preferences';

/** The boolean preferences. */
type Flag = { [Key in keyof Preferences]: Preferences[Key] extends boolean ? Key : never }[keyof Preferences] & string;

interface Props {
  name: Flag;
  title: string;
}

/** A row that switches one of the user's preferences on this device. */
export const PreferenceSwitch = ({ name, title }: Props) => <SettingItem title={title} at={at(name)} />;
