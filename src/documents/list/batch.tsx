import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { CheckAll } from '#/components/input/CheckAll';
import { Toast } from '#/components/overlay/Toast';
import { ChosenCount } from '#/components/text/ChosenCount';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** Actions for several documents at once. */
export interface BatchSelection<Row> {
  /** The most documents of one batch. */
  limit?: number;
  /**
   * Returns why a document can't be ticked together with `ticked`, as a text for the user. An empty text refuses
   * silently; a document that gets one while nothing is ticked has no box.
   */
  refuse?: (row: Row, ticked: readonly Row[]) => string | undefined;
  /** Shows why a document can't be ticked; a toast unless given. */
  tell?: (text: string) => unknown;
  /** Only the box ticks a row. A press on the rest of the row opens the document. */
  leavesRows?: boolean;
  /** A press on a document without a box opens it. */
  opensOthers?: boolean;
  /** Ticks stay when the search changes, but not when the filter does. */
  outlivesSearch?: boolean;
  /** The only tab with boxes; all have them unless given. What is ticked there stays while the user looks at the others. */
  tab?: string;
  /**
   * Returns the buttons. Those that need documents have `disabled: !ticked.length`. `clear` unticks all, after a batch
   * whose documents stay in the list.
   */
  actions: (ticked: Row[], clear: () => void) => readonly (FooterAction | false | undefined)[];
}

/** The box of one row. */
export interface Tick {
  checked: boolean;
  onPress: () => void;
  /** The row can't be ticked at all. */
  isClosed?: boolean;
  /** A press on a row that can't be ticked opens it. */
  opens?: boolean;
  /** Only the box ticks the row; a press on the row opens it. */
  isApart?: boolean;
}

interface Options<Row> {
  selection?: BatchSelection<Row>;
  /** The list shows boxes now; true unless given. */
  isOpen?: boolean;
  /** All loaded rows that are shown. */
  rows: readonly Row[];
  keyOf: (row: Row) => string;
  /** A change of this value unticks all. */
  question: unknown;
}

interface Batch<Row> {
  ticked: Row[];
  tickOf: (row: Row) => Tick | undefined;
  all: Tick;
  actions: (ticked: Row[]) => ReturnType<BatchSelection<Row>['actions']>;
}

const nothing = new Map<string, never>();

/**
 * Holds the ticked rows, in the order in which they were ticked. Rows that leave the list are unticked, and so are
 * those that `refuse` refuses by now, such as after a colleague has audited them.
 */
export function useBatch<Row>({ selection, isOpen = true, rows, keyOf, question }: Options<Row>): Batch<Row> {
  const [choice, setChoice] = useState<{ question: unknown; keys: ReadonlyMap<string, Row> }>();
  // Forgets the ticks, so that nothing is ticked when the boxes come back.
  if (choice && !selection) setChoice(undefined);
  const keys = (selection && choice?.question === question && choice?.keys) || nothing;
  const byKey = new Map(keys.size ? rows.map((row) => [keyOf(row), row]) : []);
  const tick = (chosen: readonly Row[]) =>
    setChoice({ question, keys: new Map(chosen.map((row) => [keyOf(row), row])) });

  const limit = selection?.limit ?? Number.POSITIVE_INFINITY;
  const objection = (row: Row, others: readonly Row[]): string | undefined =>
    others.length < limit ? selection?.refuse?.(row, others) : $t({ defaultMessage: '最多选择{limit}条' }, { limit });

  const ticked: Row[] = [];
  for (const [key, known] of keys) {
    const row = byKey.get(key) ?? (selection?.outlivesSearch ? known : undefined);
    if (row !== undefined && objection(row, ticked) === undefined) ticked.push(row);
  }
  const ticks = new Set(ticked.map(keyOf));

  /** Ticked before a search that hides them. "全选" means the rows that can be seen, and leaves these alone. */
  const hidden = ticked.filter((row) => !byKey.has(keyOf(row)));
  /** As many rows as one batch can take, in the order of the list. */
  const most = () => {
    const chosen = [...hidden];
    for (const row of rows) if (objection(row, chosen) === undefined) chosen.push(row);
    return chosen;
  };
  const hasAll =
    ticked.length > hidden.length && rows.every((row) => ticks.has(keyOf(row)) || objection(row, ticked) !== undefined);

  return {
    ticked,
    all: { checked: hasAll, onPress: () => tick(hasAll ? hidden : most()) },
    actions: (chosen) => selection?.actions(chosen, () => tick([])) ?? [],
    tickOf(row) {
      if (!selection || !isOpen) return undefined;
      const checked = ticks.has(keyOf(row));
      const press = () => {
        if (checked) return tick(ticked.filter((other) => keyOf(other) !== keyOf(row)));
        const text = objection(row, ticked);
        if (text === undefined) tick([...ticked, row]);
        else if (text) (selection.tell ?? Toast.fail)(text);
      };
      return {
        checked,
        onPress: press,
        isClosed: !checked && selection.refuse?.(row, []) === '',
        opens: selection.leavesRows || selection.opensOthers,
        isApart: selection.leavesRows,
      };
    },
  };
}

export const BatchFooter = <Row,>({ all, ticked, actions }: Batch<Row>) => (
  <ActionFooter
    left={
      <View style={styles.left}>
        <CheckAll {...all} />
        <ChosenCount count={ticked.length} />
      </View>
    }
    actions={actions(ticked)}
  />
);

const styles = StyleSheet.create({ left: { flexDirection: 'row', alignItems: 'center', gap: whitespace } });
