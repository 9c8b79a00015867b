import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { queryContactRecord, type WriteOffRecord } from '#/trade/fund/contact/contactService';
import { writeOffName } from '#/trade/fund/contact/fundDocument';
import { useBusinessTypes } from '#/trade/payment/useBusinessTypes';

export interface Params {
  /** The number of a document of the current account. */
  id: string;
}

function WriteOffs({ records }: { records: readonly WriteOffRecord[] }) {
  const businessTypes = useBusinessTypes(tellFailure);
  return (
    <ScrollView>
      {records.map((record, index) => (
        <ListItem key={index}>
          <Text size="h3" color="primary" fontWeight="bold">
            {writeOffName(record, businessTypes)}
          </Text>
          <View style={styles.line}>
            <Text size="h3" color="grey">
              {record.id}
            </Text>
            <Text size="h3" color="dark" fontWeight="bold">
              {twoDecimals(record.amount)}
            </Text>
          </View>
        </ListItem>
      ))}
    </ScrollView>
  );
}

/** Shows the documents that have settled this one. */
function Record({ route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(() => queryContactRecord(id), [id]);
  return (
    <Page>
      <Loaded from={found} empty={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}>
        {(records) => <WriteOffs records={records} />}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
});

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/record',
  component: Record,
  options: { title: $t({ defaultMessage: '核销记录' }) },
});
