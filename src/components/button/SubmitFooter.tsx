import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Money } from '#/components/money/Money';
import { Footer } from '#/components/page/Footer';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { disabled_color, primary_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';

interface Props {
  /** The number of lines. */
  itemCount?: string | number;
  totalCount?: string | number;
  totalPrice?: string | number;
  /** Paid beside the money; 0 isn't shown. */
  freight?: number;
  /** Without it there is no button. */
  onSubmit?: () => void;
  /** Replaces the counts. `null` leaves their place empty. */
  left?: ReactNode;
  /** Replaces the money. `null` leaves its place empty. */
  center?: ReactNode;
  /** The label of the button. */
  right?: string;
  disabled?: boolean;
  hidable?: boolean;
}

/** The totals of a document, beside one large button. */
export function SubmitFooter({
  itemCount,
  totalCount,
  totalPrice,
  freight,
  onSubmit,
  left,
  center,
  right = $t({ defaultMessage: '提交' }),
  disabled = false,
  hidable,
}: Props) {
  return (
    <Footer hidable={hidable}>
      <View style={styles.row}>
        <View style={styles.totals}>
          {left === undefined ? (
            <View style={styles.shrinks}>
              <Text size="h4" color="dark" numberOfLines={1}>
                {$t({ defaultMessage: '品项：' })}
                {itemCount}
              </Text>
              <Text size="h4" color="dark" numberOfLines={1}>
                {$t({ defaultMessage: '数量：' })}
                {totalCount}
              </Text>
            </View>
          ) : (
            left
          )}
          {center === undefined ? (
            <Text size="h3" color="dark" numberOfLines={2} style={styles.money}>
              {$t({ defaultMessage: '总额：' })}
              {/* A long amount is drawn smaller, so that no digit is cut off. */}
              <Money price={totalPrice} size={moneyText(totalPrice).length > 9 ? 'sm' : 'lg'} />
              {!!freight && (
                <Text size="md" color="grey">
                  {`\n${$t({ defaultMessage: '(运费:¥{freight})' }, { freight: moneyText(freight) })}`}
                </Text>
              )}
            </Text>
          ) : (
            !!center && <View style={styles.shrinks}>{center}</View>
          )}
        </View>
        {onSubmit && (
          <Touchable disabled={disabled} onPress={onSubmit} style={[styles.button, disabled && styles.disabled]}>
            <Text size="h3" color="#fff">
              {right}
            </Text>
          </Touchable>
        )}
      </View>
    </Footer>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', height: scaleSize(110) },
  totals: {
    flex: 3,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
    paddingLeft: whitespace_lg,
    paddingRight: whitespace,
  },
  // Counts in many units give way to the money, and what is handed over to the button.
  shrinks: { flexShrink: 1 },
  money: { flexShrink: 0 },
  button: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: primary_color },
  disabled: { backgroundColor: disabled_color },
});
