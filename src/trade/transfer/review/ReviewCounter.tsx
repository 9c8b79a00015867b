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
import { whitespace } from '#/components/theme/themeTokens';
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

/** What a kind of review says. */
interface ReviewWords {
  /** A scan of a line that is counted already. */
  isFull: string;
  /** A typed count above the line's quantity, which follows. */
  tooMany: string;
}

interface Props<Line> {
  lines: Line[];
  keyOf: (line: Line) => string;
  /** Left out where the review is only looked at. */
  onChange?: (lines: Line[]) => void;
  words: ReviewWords;
  /** The lines that a scanned code is about. */
  match: (lines: Line[], code: string) => Line[];
  /** Makes one line of several that fit. A text says why that can't be. */
  choose: (lines: Line[]) => Promise<Line | undefined> | string;
  /** The count after one more was found. */
  next: (line: Line) => number;
  /** A scan has counted the line. */
  onCounted?: (line: Line) => void;
  /** Why scans count nothing in a review that can't be changed. */
  refusal?: string;
  footer: (review: ReviewHandle<Line>) => ReactNode;
}

/** For what stands around the lines. */
interface ReviewHandle<Line> {
  /** Counts one more of a line that was searched for, or shows it where it is full. */
  pick: (line: Line) => void;
  /** Shows the lines that are still open. */
  showOpen: () => void;
}

const refuse = (text: string): void => {
  Modal.error(text);
  void Scanner.error(undefined, 'wtn');
};

const TABS: readonly ReviewTab[] = ['open', 'reviewed', 'all'];

/** Goods are counted against the quantities of their lines: by scan, by hand or by a tick. */
export function ReviewCounter<Line extends ReviewedLine>(props: Props<Line>) {
  const { lines, keyOf, onChange, words, footer, refusal } = props;
  const [tab, setTab] = useState<ReviewTab>('open');
  const [current, setCurrent] = useState<string>();
  // Scans follow each other faster than the screen is drawn.
  const latest = useLatest({ ...props, tab });
  const progress = progressOf(lines);
  const shown = current === undefined ? undefined : lines.find((line) => keyOf(line) === current);

  /** Nothing where the line is full, which the user is told. */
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
      {onChange && <CodeEntry value="" onCode={take} />}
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
        renderItem={({ item }) => <ReviewLineCard line={item} onPress={onChange && type} onCheck={onChange && tick} />}
        initialNumToRender={15}
        ListEmptyComponent={<NoData type="goods" text={$t({ defaultMessage: '暂无数据~' })} />}
      />
      {footer({ pick, showOpen: () => setTab('open') })}
    </Page>
  );
}

const styles = StyleSheet.create({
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
