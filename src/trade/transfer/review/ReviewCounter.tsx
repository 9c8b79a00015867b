import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import { CodeEntry } from '#/documents/CodeEntry';
import { quantityIn } from '#/services/documents/quantityText';
import { $t } from '#/services/text/intl';
import {
  counted,
  isOvercounted,
  isReviewed,
  progressOf,
  type ReviewedLine,
  type ReviewTab,
  reviewedCount,
  reviewedLinesOfTab,
} from '#/trade/transfer/review/counting';
import { ReviewLineCard } from '#/trade/transfer/review/ReviewLineCard';

/** The texts of one kind of review. */
interface ReviewWords {
  /** Shown after the scan of a fully counted line. */
  isFull: string;
  /** Shown before the quantity of the line when a typed count is above it. */
  tooMany: string;
}

interface Props<Line> {
  lines: Line[];
  keyOf: (line: Line) => string;
  /** Absent where the review is read-only. */
  onChange?: (lines: Line[]) => void;
  words: ReviewWords;
  /** Decimals of the quantities to count; 3 unless given. */
  decimals?: number;
  /** Returns the lines of a scanned code. */
  match: (lines: Line[], code: string) => Line[];
  /** Lets the user choose one of several matching lines. Returns a text when a choice is impossible. */
  choose: (lines: Line[]) => Promise<Line | undefined> | string;
  /** Returns the count after one more scan. */
  next: (line: Line) => number;
  /** Called after a scan has counted the line. */
  onCounted?: (line: Line) => void;
  /** Shown after a scan in a read-only review. */
  refusal?: string;
  footer: (review: ReviewHandle<Line>) => ReactNode;
}

/** Functions for the elements around the lines. */
interface ReviewHandle<Line> {
  /** Counts one more of a line found by search, or shows the line if it is full. */
  pick: (line: Line) => void;
  /** Shows the lines that aren't fully counted. */
  showOpen: () => void;
}

const refuse = (text: string): void => {
  Modal.error(text);
  void Scanner.error(undefined, 'wtn');
};

const TABS: readonly ReviewTab[] = ['open', 'reviewed', 'all'];

/** Counts goods up to the quantities of their lines: by scan, by typing or by a tick. */
export function ReviewCounter<Line extends ReviewedLine>(props: Props<Line>) {
  const { lines, keyOf, onChange, words, decimals, footer, refusal } = props;
  const [tab, setTab] = useState<ReviewTab>('open');
  const [current, setCurrent] = useState<string>();
  // A scan may arrive before the screen has drawn the last one.
  const latest = useLatest({ ...props, tab });
  const progress = progressOf(lines);
  const shown = current === undefined ? undefined : lines.find((line) => keyOf(line) === current);

  /** Counts one more and returns the line. Shows a message and returns nothing if the line is full. */
  const add = (line: Line): Line | undefined => {
    const now = latest.current;
    if (isReviewed(line)) {
      Modal.error(now.words.isFull);
      return undefined;
    }
    const changed = counted(now.lines, line, now.next(line));
    now.onChange?.(changed);
    setCurrent(keyOf(line));
    setTab('open');
    return changed[0];
  };
  const pick = (line: Line) => {
    if (add(line)) return;
    const now = latest.current;
    // Brings the line to the top, where its count can be corrected.
    now.onChange?.(counted(now.lines, line, reviewedCount(line)));
    setCurrent(keyOf(line));
    setTab('reviewed');
  };

  const take = async (code: string) => {
    const now = latest.current;
    if (!now.onChange) return now.refusal && Modal.error(now.refusal);
    const found = now.match(now.lines, code);
    if (!found.length) return refuse($t({ defaultMessage: '未查询到相关商品' }));
    let line = found[0];
    if (found.length > 1) {
      const choice = now.choose(found);
      if (typeof choice === 'string') return refuse(choice);
      void Scanner.success();
      line = await choice;
    }
    if (!line) return;
    const changed = add(line);
    if (!changed) return void Scanner.error(undefined, 'wtn');
    now.onCounted?.(changed);
    if (found.length === 1) void Scanner.success();
  };

  const change = (line: Line, count: number) => {
    const now = latest.current;
    now.onChange?.(counted(now.lines, line, count, now.tab === 'all'));
  };
  const type = (line: Line) =>
    Modal.prompt(
      $t({ defaultMessage: '复核数量' }),
      (text) => {
        const count = Number(text);
        if (!text.trim() || !(count >= 0)) return;
        if (isOvercounted({ ...line, checkUseQty: count }))
          Toast.fail(`${words.tooMany}${quantityIn(line.itemUseQty)}`, 1.5);
        else change(line, count);
      },
      { keyboardType: 'numeric' },
    );
  const tick = (line: Line, checked: boolean) => change(line, checked ? line.itemUseQty : 0);

  const titles = {
    open: { title: $t({ defaultMessage: '未复核' }), num: progress.open },
    reviewed: { title: $t({ defaultMessage: '已复核' }), num: progress.reviewed },
    all: { title: $t({ defaultMessage: '全部' }) },
  };
  return (
    <Page>
      {onChange && (
        <View style={styles.entry}>
          <CodeEntry value="" onCode={take} />
        </View>
      )}
      {!onChange && refusal && <Scanner onSuccess={take} />}
      {shown && (
        <View role="status" style={styles.current}>
          <Text size="h1" color="dark" fontWeight="bold" numberOfLines={2} style={styles.name}>
            {shown.itemName}
          </Text>
          <Text size="h1" color="primary" fontWeight="bold">
            {quantityIn(reviewedCount(shown))}/{quantityIn(shown.itemUseQty, shown.itemUseUnit)}
          </Text>
        </View>
      )}
      <TabBar
        tabs={TABS.map((key) => ({ key, ...titles[key] }))}
        activeTab={TABS.indexOf(tab)}
        onChange={({ key }) => setTab(key)}
      />
      <VirtualList
        data={reviewedLinesOfTab(lines, tab)}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <ReviewLineCard line={item} decimals={decimals} onPress={onChange && type} onCheck={onChange && tick} />
        )}
        initialNumToRender={15}
        ListEmptyComponent={<NoData type="goods" text={$t({ defaultMessage: '暂无数据~' })} />}
      />
      {footer({ pick, showOpen: () => setTab('open') })}
    </Page>
  );
}

const styles = StyleSheet.create({
  entry: { paddingVertical: whitespace_sm },
  current: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
    padding: whitespace,
    backgroundColor: '#fff',
  },
  name: { flex: 1 },
});
