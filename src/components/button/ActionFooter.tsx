import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonGroup, type FooterAction } from '#/components/button/ButtonGroup';
import { Touchable } from '#/components/button/Touchable';
import { Card } from '#/components/page/Card';
import { Footer, type FooterProps } from '#/components/page/Footer';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { asText } from '#/components/text/asText';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h4, grey_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { moneyText, yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';

type Figure = string | number;

interface Totals {
  /** The document's total, or "***" for users who may not see it. */
  money?: Figure;
  /** Paid beside the money; 0 isn't shown. */
  freight?: number;
  /** The number of lines. */
  count?: Figure;
  /** The total quantity. */
  amount?: Figure;
  /** The quantity of gifts. */
  present?: Figure;
}

interface Props extends Totals, Pick<FooterProps, 'hidable' | 'style'> {
  /** Falsy entries are left out: `[mayAudit && { text: '审核', … }]`. */
  actions: readonly (FooterAction | false | null | undefined | '')[];
  /** Replaces the totals. `null` leaves their place empty. */
  left?: ReactNode;
  /** Stands above the totals, such as the box that ticks all lines. */
  above?: ReactNode;
  /** Opens details of the money. */
  onPress?: () => void;
}

/** The footer of a document: its totals and its buttons. */
export function ActionFooter({ actions, left, above, onPress, hidable, style, ...totals }: Props) {
  const buttons = actions.filter((action) => !!action);
  const figures = <TotalsBlock {...totals} isButton={!!onPress} />;
  return (
    <Footer hidable={hidable} style={style}>
      <Card styles={{ body: styles.row }}>
        {left === undefined ? (
          <View style={[styles.left, styles.totals, !buttons.length && styles.alone]}>
            {above && (
              <>
                {above}
                <WhiteSpace size="xs" />
              </>
            )}
            {onPress ? <Touchable onPress={onPress}>{figures}</Touchable> : figures}
          </View>
        ) : (
          <View style={styles.left}>{asText(left, { size: 'h3', color: 'dark' })}</View>
        )}
        {buttons.length > 0 && (
          <View style={styles.actions}>
            <ButtonGroup type="round" actions={buttons} />
          </View>
        )}
      </Card>
    </Footer>
  );
}

function TotalsBlock({ money, freight, count, amount, present, isButton }: Totals & { isButton: boolean }) {
  return (
    <>
      <View style={styles.line}>
        <Text size="h3" color="dark">
          {isButton && <Icon name="tip" size={font_size_h4} color={grey_color} />}
          {$t({ defaultMessage: '合计：' })}
        </Text>
        <Text size="h3" color="error" fontWeight="bold" style={styles.money}>
          {yuanText(money)}
        </Text>
      </View>
      {!!freight && (
        <Text size="md" color="dark">
          {$t({ defaultMessage: '(运费:¥{freight})' }, { freight: moneyText(freight) })}
        </Text>
      )}
      <WhiteSpace size="xs" />
      <View style={styles.line}>
        <Labelled label={$t({ defaultMessage: '品项：' })} figure={count} />
        <Labelled label={$t({ defaultMessage: '数量：' })} figure={amount} />
      </View>
      {present !== undefined && present !== '' && Number(present) !== 0 && (
        <Labelled label={$t({ defaultMessage: '赠品：' })} figure={present} />
      )}
    </>
  );
}

const Labelled = ({ label, figure }: { label: string; figure?: Figure }) => (
  <Text size="md" color="dark">
    {label}
    <Text color="primary">{figure}</Text>
  </Text>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: whitespace },
  left: { flexGrow: 1, flexShrink: 1, flexBasis: 0, maxWidth: whitespace_lg * 14 },
  // On narrower screens the buttons move to a second line.
  totals: { minWidth: scaleSize(170) },
  alone: { maxWidth: '100%' },
  actions: { marginLeft: 'auto', maxWidth: '100%' },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: whitespace },
  money: { textAlign: 'right' },
});
