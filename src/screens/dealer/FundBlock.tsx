import { Pressable, StyleSheet, View } from 'react-native';
import { CardView } from '#/components/page/CardView';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import type { ReceiptOrderBalance } from '#/services/fund/fundPaymentService';
import { moneyText } from '#/services/numbers/moneyText';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { fundSections } from '#/trade/tiles/fundSections';
import { openTile, ownTile } from '#/trade/tiles/openTile';
import { TileRow } from '#/trade/tiles/TileRow';
import { withLogNames } from '#/trade/tiles/tileMap';

const ACCOUNTS = 'fund/accounts/orders';

interface Props {
  balance: ReceiptOrderBalance;
  /** The user may see the balances of the accounts. */
  maySee: boolean;
}

/** Shows the fund accounts of a client with their actions. */
export function FundBlock({ balance, maySee }: Props) {
  const state = getSession();
  const tiles = withLogNames(fundSections).flatMap(({ content }) => content);
  const [accounts] = tiles.flatMap((tile) => (tile.key === ACCOUNTS && ownTile(tile, state)) || []);
  const others = tiles.flatMap((tile) => (tile.key !== ACCOUNTS && ownTile(tile, state)) || []);
  const shown = (amount: number | null | undefined) => (maySee ? moneyText(amount || 0) : '******');
  const figures = [
    [$t({ defaultMessage: '记账户余额' }), shown(balance.amount)],
    [$t({ defaultMessage: '第三方账户余额' }), shown(balance.third_party_balance)],
  ];
  return (
    <View style={styles.block}>
      {accounts && (
        <Pressable role="button" onPress={() => openTile(accounts)}>
          <CardView style={[styles.card, styles.figures]}>
            {figures.map(([label, figure]) => (
              <View key={label} style={styles.figure}>
                <Text size="h1" color="dark" fontWeight="bold">
                  {figure}
                </Text>
                <Text color="grey">{label}</Text>
              </View>
            ))}
          </CardView>
        </Pressable>
      )}
      {others.length > 0 && (
        <CardView style={styles.card}>
          <Text role="heading" size="h1" color="dark">
            {$t({ defaultMessage: '资金' })}
          </Text>
          <TileRow tiles={others} perRow={4} />
        </CardView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: whitespace, padding: whitespace_lg },
  card: { gap: whitespace, padding: whitespace_lg },
  figures: { flexDirection: 'row' },
  figure: { flex: 1, alignItems: 'center', gap: whitespace_xs },
});
