import { StyleSheet, View } from 'react-native';
import { OrderExtraInfo } from '#/components/goods/OrderExtraInfo';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import type { FundAccount } from '#/services/fund/fundAccountService';

/** Shows the account of the cards, and its owner. */
export const AccountHead = ({ account: { name, id, group } }: { account: FundAccount }) => (
  <>
    <WhiteSpace />
    <OrderExtraInfo>
      <Text size="h1" color="#fff" fontWeight="bold">
        {name}
      </Text>
      <View style={styles.rest}>
        {[id, group?.name].map((text, line) => (
          <Text key={line} size="h4" color="#fff">
            {text}
          </Text>
        ))}
      </View>
    </OrderExtraInfo>
  </>
);

const styles = StyleSheet.create({ rest: { opacity: 0.6, paddingTop: whitespace_xs, gap: whitespace_xs } });
