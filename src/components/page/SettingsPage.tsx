import type { ComponentType } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Page } from '#/components/page/Page';
import { PickerItem } from '#/components/picker/PickerItem';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { type Preferences, setItem } from '#/services/session/preferences';
import { dispatch, getSession, useSession } from '#/services/session/session';
import type { Option } from '#/services/text/sharedEnums';

/** Reads and writes a setting in the user's preferences. */
export interface SettingPlace<Value> {
  read(preferences: Preferences): Value;
  write(value: Value, preferences: Preferences): Partial<Preferences>;
}

export const at = <Key extends keyof Preferences>(key: Key): SettingPlace<Preferences[Key]> => ({
  read: (preferences) => preferences[key],
  write: (value) => ({ [key]: value }),
});

/** One member of a record. The other members are kept. */
export const withinRecord = <Value extends object, Member extends keyof Value>(
  { read, write }: SettingPlace<Value>,
  member: Member,
): SettingPlace<Value[Member]> => ({
  read: (preferences) => read(preferences)[member],
  write: (value, preferences) => write({ ...read(preferences), [member]: value }, preferences),
});

/** Stores the new value of a setting. */
export const change = <Value,>({ write }: SettingPlace<Value>, value: Value): void =>
  dispatch(setItem(write(value, getSession().preferences)));

interface SwitchRow {
  title: string;
  at: SettingPlace<boolean>;
}

interface ChoiceRow<Value> {
  title: string;
  at: SettingPlace<Value>;
  options: readonly Option<Value>[];
  /** The component that draws the row. Default: `PickerItem`. */
  picker?: ComponentType<{
    title: string;
    data: readonly Option<Value>[];
    value: Value;
    onChange: (value: Value) => void;
    disabled?: boolean;
  }>;
}

interface LinkRow {
  title: string;
  /** The choice made on the linked screen. */
  extra?: string;
  onPress: () => void;
}

export type SettingRow = SwitchRow | ChoiceRow<unknown> | LinkRow;

/** A row for one of several options. */
export const choiceRow = <Value,>(row: ChoiceRow<Value>): SettingRow => row as unknown as ChoiceRow<unknown>;

export function SettingItem(row: SettingRow) {
  const value = useSession(({ preferences }) => ('at' in row ? row.at.read(preferences) : undefined));
  if ('onPress' in row) return <ListItem arrow title={row.title} extra={row.extra} onPress={row.onPress} />;
  if ('options' in row) {
    const { title, options, picker: Picker = PickerItem, at: place } = row;
    return (
      <Picker
        title={title}
        data={options}
        value={value}
        onChange={(next) => change(place, next)}
        disabled={options.length === 0}
      />
    );
  }
  return <SwitchItem title={row.title} value={value as boolean} onValueChange={(next) => change(row.at, next)} />;
}

export interface SettingGroup {
  title?: string;
  /** The switch that shows the group. Default: the group is always shown. */
  needs?: SettingPlace<boolean>;
  rows: readonly (SettingRow | false)[];
}

export function SettingGroups({ groups }: { groups: readonly SettingGroup[] }) {
  const preferences = useSession((state) => state.preferences);
  return groups
    .filter(({ needs }) => needs?.read(preferences) ?? true)
    .map(({ title, rows }, index) => (
      <List key={title ?? index} renderHeader={title}>
        {rows.map((row) => row && <SettingItem key={row.title} {...row} />)}
      </List>
    ));
}

/** A screen of settings. Each change is stored at once. */
export const SettingsPage = ({ groups }: { groups: readonly SettingGroup[] }) => (
  <Page>
    <ScrollView contentContainerStyle={styles.groups}>
      <SettingGroups groups={groups} />
    </ScrollView>
  </Page>
);

const styles = StyleSheet.create({ groups: { gap: whitespace, paddingBottom: whitespace_lg } });
