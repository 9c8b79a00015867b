import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { type Change, type FormGroup, type FormRow, rowsWithin } from '#/components/form/formRows';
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
    title={
      <Text size="h3" color="error" style={styles.remove}>
        {$t({ defaultMessage: '删除' })}
      </Text>
    }
  />
);

interface Entries<Draft, Entry extends object> {
  entries: readonly Entry[];
  rows: (entry: Entry) => FormRow<Entry>[];
  /** Puts other entries into the record. */
  put: (held: Draft, update: (entries: Entry[]) => Entry[]) => Partial<Draft>;
  change: (update: Change<Draft>) => void;
  fresh: Entry;
  /** How many there may be. */
  most: number;
  add: string;
  /** The title of the question before one is removed. */
  remove: string;
  locked: boolean;
}

/** Entries with rows of their own, one below the other. A pull to the left removes one. */
export const entryGroups = <Draft extends object, Entry extends object>(
  look: Entries<Draft, Entry>,
): FormGroup<Draft>[] => {
  const { entries, rows, put, change, fresh, most, add, remove, locked } = look;
  const ask = async (place: number) => {
    if (await confirm(undefined, { title: remove })) change((held) => put(held, (all) => withoutEntry(all, place)));
  };
  return [
    ...entries.map((entry, place) => ({
      rows: rowsWithin<Draft, Entry>(entry, rows(entry), (held, update) =>
        put(held, (all) => withEntry(all, place, update)),
      ),
      swipe: locked ? undefined : [{ text: $t({ defaultMessage: '删除' }), onPress: () => void ask(place) }],
    })),
    {
      rows: [],
      below: !locked && entries.length < most && (
        <AddEntry onPress={() => change((held) => put(held, (all) => [...all, fresh]))}>{add}</AddEntry>
      ),
    },
  ];
};

const styles = StyleSheet.create({
  add: { width: '50%', alignSelf: 'center', marginVertical: whitespace },
  remove: { textAlign: 'center' },
});
