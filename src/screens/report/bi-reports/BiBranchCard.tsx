import { Pressable, StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { ChangeArrow } from '#/components/money/ChangeArrow';
import { CardView } from '#/components/page/CardView';
import { Icon } from '#/components/text/Icon';
import { Place } from '#/components/text/Place';
import { Text } from '#/components/text/Text';
import {
  background_color,
  font_color_grey,
  font_size,
  whitespace,
  whitespace_lg,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { directionOf } from '#/services/numbers/change';
import { $t } from '#/services/text/intl';
import { amountText, type NamedValue } from '#/trade/report/figureText';
import type { ReportValue } from '#/trade/report/reportService';

export interface BranchCardLine extends NamedValue {
  /** The parts of the amount. */
  parts?: readonly NamedValue[];
  onPress?: () => void;
}

interface Props {
  /** Counted from 1. */
  rank?: number;
  name: string | undefined;
  amount: ReportValue;
  /** The changes in percent, as the back office has calculated them. */
  changes?: { previous: ReportValue; yearBefore: ReportValue };
  /** The content of the opened card. Without it the card can't be opened. */
  lines?: readonly BranchCardLine[];
  isOpen: boolean;
  onToggle: () => void;
}

/** Shows one branch, or several with a shared account: the amount with its changes, and its parts when opened. */
export const BiBranchCard = ({ rank, name, amount, changes, lines, isOpen, onToggle }: Props) => (
  <CardView>
    <Pressable
      role={lines && 'button'}
      aria-expanded={lines && isOpen}
      disabled={!lines}
      onPress={onToggle}
      style={({ pressed }) => [styles.head, pressed && styles.pressed]}
    >
      <View style={styles.line}>
        {rank !== undefined && <Place rank={rank} />}
        <Text size="h2" color="dark" style={styles.name}>
          {name || $t({ defaultMessage: '未知门店' })}
        </Text>
        <Text size="h1" color="dark" fontWeight="bold">
          {amountText(amount)}
        </Text>
        {lines && <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={font_color_grey} />}
      </View>
      {changes && (
        <View style={styles.changes}>
          <Change name={$t({ defaultMessage: '环比' })} rate={changes.previous} />
          <Change name={$t({ defaultMessage: '同比' })} rate={changes.yearBefore} />
        </View>
      )}
    </Pressable>
    {isOpen &&
      lines?.map(({ parts = [], onPress, ...line }) => (
        <View key={line.name}>
          <ListItem title={line.name} extra={<Amount {...line} />} arrow={!!onPress} onPress={onPress} />
          {parts.map((part) => (
            <ListItem
              key={part.name}
              title={part.name}
              extra={<Amount {...part} />}
              styles={{ container: styles.part }}
            />
          ))}
        </View>
      ))}
  </CardView>
);

/** Amounts that aren't positive are red. */
const Amount = ({ value, unit }: NamedValue) => {
  const text = amountText(value, unit);
  return (
    <Text size="h3" color={Number(value) > 0 || text === '--' ? 'dark' : 'error'}>
      {text}
    </Text>
  );
};

const Change = ({ name, rate }: { name: string; rate: ReportValue }) => (
  <View style={styles.change}>
    <Text size="sm" color="grey">
      {name}
    </Text>
    <ChangeArrow direction={directionOf(Number(rate))} />
    <Text size="sm" color="dark">
      {amountText(rate, 'percent')}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  head: { padding: whitespace_lg, gap: whitespace_xs },
  pressed: { backgroundColor: background_color },
  line: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  name: { flex: 1 },
  changes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: whitespace },
  change: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  part: { paddingLeft: whitespace_lg * 2, backgroundColor: background_color },
});
