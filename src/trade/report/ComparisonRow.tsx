import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { Place } from '#/components/text/Place';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  border_radius,
  primary_color,
  whitespace,
  whitespace_sm,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { daysText } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import type { Against } from '#/trade/report/chartLegend';
import { changeText, type FigureColumn, goalText, reportFigureText } from '#/trade/report/figureText';
import type { ReportRecord, ReportValue } from '#/trade/report/reportService';

interface Props {
  name: string;
  /** The number of the row, starting at 1. */
  place?: number;
  /** Shows medals for the first three rows. */
  medals?: boolean;
  columns: readonly FigureColumn[];
  values: ReportRecord;
  /** The period that the figures are compared with. */
  against?: Against;
  /** Whether the changes are shown at first. */
  isOpen?: boolean;
  /** False leaves out the changes and their switch. */
  comparison?: boolean;
  /** The column whose share of the total is shown. */
  active?: string;
  /** Content beside the switch, such as a heart. */
  extra?: ReactNode;
  onPress?: () => void;
}

const PLAIN: Against = { isYoY: false };

/** A row of a report with all its figures. A switch shows their changes since the compared period. */
export function ComparisonRow({
  name,
  place,
  medals,
  columns,
  values,
  against: { isYoY, days } = PLAIN,
  isOpen: opens = false,
  comparison = columns.some(({ compares }) => compares !== false),
  active,
  extra,
  onPress,
}: Props) {
  const [isOpen, setOpen] = useState(opens);
  const [followed, setFollowed] = useState(opens);
  if (opens !== followed) {
    setFollowed(opens);
    setOpen(opens);
  }
  return (
    <ListItem onPress={onPress} arrow={!!onPress}>
      <View style={styles.row}>
        <View style={styles.head}>
          <View style={styles.title}>
            {place !== undefined && <Rank rank={place} medals={medals} />}
            <Text size="h2" color="dark" fontWeight="bold" style={styles.titleText}>
              {name}
            </Text>
          </View>
          {extra}
          {comparison && (
            <PressArea role="checkbox" aria-checked={isOpen} onPress={() => setOpen(!isOpen)} style={styles.toggle}>
              <Check checked={isOpen} size="sm" />
              <Text size="h4" color={isOpen ? 'primary' : 'grey'} fontWeight="bold">
                {isYoY ? $t({ defaultMessage: '同比' }) : $t({ defaultMessage: '环比' })}
                {isOpen && days && ` ${daysText(days)}`}
              </Text>
            </PressArea>
          )}
        </View>
        {columns.map((column) => (
          <View key={column.key}>
            <View style={styles.line}>
              <Text size="h3" color="grey" style={styles.name}>
                {column.name}
              </Text>
              {active === column.key && <Share value={values[`${column.key}Ratio`]} />}
              <Text size="h3" color="dark" fontWeight="bold">
                {reportFigureText(column, values[column.key])}
                <Text size="h4" color="warning">
                  {goalText(column, values)}
                </Text>
              </Text>
            </View>
            {comparison && isOpen && column.compares !== false && (
              <Change change={changeText(column, values[column.key], values[`*${column.key}`])} isYoY={isYoY} />
            )}
          </View>
        ))}
      </View>
    </ListItem>
  );
}

const MEDALS = 3;
const Rank = ({ rank, medals }: { rank: number; medals?: boolean }) =>
  medals && rank <= MEDALS ? (
    <Place rank={rank} />
  ) : (
    <Text size={scaleFont(36)} color="primary" fontWeight="bold" style={styles.rank}>
      {rank}
    </Text>
  );

const Share = ({ value }: { value: ReportValue }) =>
  value ? (
    <View style={styles.share}>
      <Text size="sm" color="#fff" fontWeight="bold">
        {value}
      </Text>
    </View>
  ) : null;

function Change({ change: { amount, rate, color }, isYoY }: { change: ReturnType<typeof changeText>; isYoY: boolean }) {
  const part = (label: string, value: string) => (
    <View style={styles.part}>
      <Text size="h4" color="grey">
        {label}
      </Text>
      <Text size="h4" color={color}>
        {value}
      </Text>
    </View>
  );
  return (
    <View style={styles.change}>
      {part(isYoY ? $t({ defaultMessage: '同比额' }) : $t({ defaultMessage: '环比额' }), amount)}
      {part(isYoY ? $t({ defaultMessage: '同比率' }) : $t({ defaultMessage: '环比率' }), rate)}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, gap: whitespace_xs },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: whitespace_sm },
  /** Moves a long comparison below the name. */
  title: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_sm },
  titleText: { flexShrink: 1 },
  name: { flex: 1 },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, paddingVertical: whitespace_sm },
  line: { flexDirection: 'row', alignItems: 'center', gap: whitespace_sm },
  rank: { fontStyle: 'italic' },
  share: { paddingHorizontal: scaleSize(8), borderRadius: scaleSize(4), backgroundColor: primary_color },
  change: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    gap: whitespace_xs,
    marginTop: whitespace_xs / 2,
    padding: whitespace_sm,
    borderRadius: border_radius,
    backgroundColor: background_color,
  },
  part: { flexDirection: 'row', gap: whitespace },
});
