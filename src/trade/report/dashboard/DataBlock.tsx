import { useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { useReconnect } from '#/components/hooks/useReconnect';
import { ChangeArrow } from '#/components/money/ChangeArrow';
import { CardView } from '#/components/page/CardView';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleBlock, scaleFont, scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  font_size_h3,
  whitespace,
  whitespace_lg,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { compareFigure } from '#/services/numbers/change';
import { $t } from '#/services/text/intl';
import type { BlockCode } from '#/trade/report/dashboard/cards';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';
import { DataBlockType } from '#/trade/report/dashboard/grid';
import { useLoadingCover } from '#/trade/report/dashboard/LoadingCover';
import { periodForm } from '#/trade/report/dashboard/periodForm';
import { Request } from '#/trade/report/dashboard/valueBatch';
import type { ReportQuery } from '#/trade/report/reportService';

interface Props {
  id: number;
  code?: BlockCode;
  /** The name of the product or category of `code`. */
  name?: string;
  query: ReportQuery;
  type?: DataBlockType;
  /** False draws the card without a shadow, for use inside another card. */
  shadow?: boolean;
  onPress?: (id: number) => void;
}

/** Loads a figure. Sends no request for a figure that the user may not see. */
function useFigure({ id, code, query }: Pick<Props, 'id' | 'code' | 'query'>) {
  const block = dataBlockMap.get(id);
  const asked = block && JSON.stringify(periodForm(query, id, code));
  const { data, error, isLoading, reload } = useLoad(async () => asked && Request.get(JSON.parse(asked)), [asked]);
  useLoadingCover(isLoading);
  const latest = useLatest(reload);
  const hasFailed = error !== undefined;
  useReconnect(() => hasFailed && void reload());
  useEffect(() => {
    if (!hasFailed) return;
    const again = () => latest.current();
    failed.add(again);
    return () => {
      failed.delete(again);
    };
  }, [hasFailed, latest]);
  return { isLoading, hasFailed, values: data || { value: Number.NaN, prevValue: Number.NaN } };
}

/** The failed cards. They share requests, so they fail together, and a press on one loads all of them again. */
const failed = new Set<() => Promise<void>>();
const tryAgain = () => {
  for (const again of [...failed]) void again();
};

/** A business figure of a period, with its change since the period before. */
export function DataBlock({ id, code, name = '', query, type = DataBlockType.Rect, shadow = true, onPress }: Props) {
  const { isLoading, hasFailed, values } = useFigure({ id, code, query });
  const block = dataBlockMap.get(id);
  const title = block ? `${block.supportItems ? name : ''}${block.name}` : '';
  const figure = compareFigure({ ...values, precision: 'asNeeded' });
  const Look = LOOKS[type] ?? Tile;
  const Box = shadow ? CardView : View;
  const press = hasFailed ? tryAgain : onPress && (() => onPress(id));
  return (
    <Box style={styles.box}>
      <Pressable
        role={press && 'button'}
        disabled={isLoading || !press}
        onPress={press}
        style={({ pressed }) => [styles.box, pressed && styles.pressed]}
      >
        {isLoading ? (
          <Waiting type={type} />
        ) : hasFailed ? (
          <Failed type={type} title={title} />
        ) : (
          <Look {...figure} title={title} isFlat={!shadow} />
        )}
      </Pressable>
    </Box>
  );
}

interface LookProps extends ReturnType<typeof compareFigure> {
  title: string;
  isFlat: boolean;
}

const since = () => $t({ defaultMessage: '环比' });
const difference = () => $t({ defaultMessage: '环比额' });

const Tile = ({ title, value, rate, difference: amount, direction }: LookProps) => (
  <View style={styles.tile}>
    <View>
      <FitText size="h2" color="grey">
        {title}
      </FitText>
      <FitText size={scaleFont(38)} color="dark" fontWeight="bold">
        {value}
      </FitText>
    </View>
    <View>
      <View style={styles.rate}>
        <FitText size="normal" color="light" style={styles.label}>
          {since()}
        </FitText>
        <View style={styles.rate}>
          <ChangeArrow direction={direction} />
          <Text size="normal" color="dark">
            {rate}
          </Text>
        </View>
      </View>
      <View style={styles.row}>
        <FitText size="normal" color="light">
          {difference()}
        </FitText>
        <Text size="normal" color="dark" style={styles.amount}>
          {amount}
        </Text>
      </View>
    </View>
  </View>
);

const Column = ({ label, text }: { label: string; text: string }) => (
  <View style={styles.column}>
    <Text size="normal" color="light">
      {label}
    </Text>
    <FitText size="normal" color="dark">
      {text}
    </FitText>
  </View>
);

const Strip = ({ title, value, rate, difference: amount, isFlat }: LookProps) => (
  <View style={[styles.strip, isFlat && styles.flat]}>
    <View style={styles.main}>
      <FitText size="h2" color="grey">
        {title}
      </FitText>
      <FitText size={scaleFont(38)} color="dark" fontWeight="bold">
        {value}
      </FitText>
    </View>
    <Column label={since()} text={rate} />
    <Column label={difference()} text={amount} />
  </View>
);

const Panel = ({ title, value, rate, difference: amount, direction }: LookProps) => (
  <View style={styles.panel}>
    <Text size={scaleFont(32)} color="grey">
      {title}
    </Text>
    <FitText size={scaleFont(60)} color="dark" fontWeight="bold">
      {value}
    </FitText>
    <View style={styles.changes}>
      {[
        [since(), rate],
        [difference(), amount],
      ].map(([label, text], index) => (
        <View key={label} style={[styles.change, index > 0 && styles.parted]}>
          <View style={styles.rate}>
            <ChangeArrow direction={direction} />
            <Text size="normal" color="light">
              {label}
            </Text>
          </View>
          <FitText size="h1" color="dark">
            {text}
          </FitText>
        </View>
      ))}
    </View>
  </View>
);

const LOOKS = { [DataBlockType.Rect]: Tile, [DataBlockType.Line]: Strip, [DataBlockType.Big]: Panel };

const boxOf = (type: DataBlockType) =>
  ({
    [DataBlockType.Rect]: styles.tile,
    [DataBlockType.Line]: styles.strip,
    [DataBlockType.Big]: styles.panel,
  })[type];

/** A card whose figure couldn't be loaded. "--" would look like a missing figure. */
const Failed = ({ type, title }: { type: DataBlockType; title: string }) => (
  <View style={[boxOf(type), styles.waits]}>
    <FitText size="h2" color="grey">
      {title}
    </FitText>
    <Text size="normal" color="error">
      {$t({ defaultMessage: '加载失败，点击重试' })}
    </Text>
  </View>
);

/** Grey bars in the shape of a loading card. */
function Waiting({ type }: { type: DataBlockType }) {
  const widths = type === DataBlockType.Line ? ['25%', '25%', '25%'] : ['50%', '100%', '100%'];
  return (
    <SkeletonPlaceholder style={[boxOf(type), styles.waits]}>
      {widths.map((width, index) => (
        <View key={index} style={[styles.bar, { width: width as '50%' }]} />
      ))}
    </SkeletonPlaceholder>
  );
}

const styles = StyleSheet.create({
  box: { flexGrow: 1 },
  pressed: { backgroundColor: '#eee' },
  tile: {
    height: scaleBlock(258),
    justifyContent: 'space-between',
    paddingVertical: whitespace,
    paddingHorizontal: whitespace,
  },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    alignItems: 'center',
    columnGap: whitespace_xs,
  },
  rate: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  label: { flexGrow: 1, flexShrink: 1 },
  amount: { marginLeft: 'auto' },
  strip: {
    height: scaleBlock(120),
    paddingVertical: whitespace_xs,
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    paddingHorizontal: whitespace,
  },
  flat: { paddingHorizontal: 0 },
  main: { flex: 1.5 },
  // Aligns the figures, even if a name needs two lines.
  column: { flex: 1.2, alignSelf: 'flex-end' },
  panel: {
    height: scaleBlock(350),
    justifyContent: 'space-between',
    paddingVertical: scaleSize(30),
    paddingHorizontal: whitespace_lg,
  },
  changes: {
    height: scaleBlock(130),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: '#fafafa',
  },
  change: { flex: 1 },
  parted: {
    marginLeft: scaleSize(28),
    paddingLeft: scaleSize(28),
    borderLeftWidth: StyleSheet.hairlineWidth,
    borderLeftColor: bottom_border_color,
  },
  waits: { justifyContent: 'space-between' },
  bar: { height: font_size_h3 },
});
