import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { type FormGroup, type FormRow, rowsWithin } from '#/components/form/formRows';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { withEntry, withoutEntry } from '#/trade/mall/activity/ladder';

interface AddProps {
  children: string;
  onPress: () => void;
}

/** Stands below a list of entries, such as the steps of an offer. */
export const AddEntry = ({ children, onPress }: AddProps) => (
  <View style={styles.add}>
    <Button type="ghost" onPress={onPress}>
      {children}
    </Button>
  </View>
);

/** The last row of an entry that can be removed at once. */
export const RemoveEntry = ({ onPress }: Pick<AddProps, 'onPress'>) => (
  <ListItem
    onPress={onPress}
    styles={{ title: styles.remove }}
    title={
      <Text size="h3" color="error">
        {$t({ defaultMessage: '删除' })}
      </Text>
    }
  />
);

interface Entries<Draft, Entry extends object> {
  entries: readonly Entry[];
  title?: (entry: Entry, place: number) => string;
  rows: (entry: Entry) => FormRow<Entry>[];
  /** Returns the record with other entries. */
  put: (held: Draft, update: (entries: Entry[]) => Entry[]) => Partial<Draft>;
  change: (update: (held: Draft) => Draft) => void;
  /** The new entry, unless the user chooses one. */
  fresh?: Entry;
  choose?: () => void;
  /** The largest number of entries; any unless given. */
  most?: number;
  add: string;
  /** The title of the question before an entry is removed. */
  remove: string;
  locked: boolean;
}

/** Entries with rows of their own, one below the other. A swipe to the left removes one. */
export const entryGroups = <Draft extends object, Entry extends object>(
  look: Entries<Draft, Entry>,
): FormGroup<Draft>[] => {
  const { entries, title, rows, put, change, fresh, most = Number.POSITIVE_INFINITY, add, remove, locked } = look;
  const putIn = (update: (entries: Entry[]) => Entry[]) => change((held) => ({ ...held, ...put(held, update) }));
  const append = () => fresh && putIn((all) => [...all, fresh]);
  const ask = async (place: number) => {
    if (await confirm(undefined, { title: remove })) putIn((all) => withoutEntry(all, place));
  };
  return [
    ...entries.map((entry, place) => ({
      title: title?.(entry, place),
      rows: rowsWithin<Draft, Entry>(entry, rows(entry), (held, update) =>
        put(held, (all) => withEntry(all, place, update)),
      ),
      swipe: locked ? undefined : [{ text: $t({ defaultMessage: '删除' }), onPress: () => void ask(place) }],
    })),
    {
      rows: [],
      below: !locked && entries.length < most && <AddEntry onPress={look.choose ?? append}>{add}</AddEntry>,
    },
  ];
};

const styles = StyleSheet.create({
  add: { width: '50%', alignSelf: 'center', marginVertical: whitespace },
  remove: { flexGrow: 1, justifyContent: 'center', paddingRight: 0 },
});
