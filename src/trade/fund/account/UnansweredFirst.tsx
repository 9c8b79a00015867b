import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';

interface Props {
  account: { name: string };
  money: number;
  onLook: () => void;
}

/** Stands in place of an account's form while nobody knows what has become of the last one, which was another account's. */
export const UnansweredFirst = ({ account, money, onLook }: Props) => (
  <Page>
    <ScrollView>
      <InfoCard
        title={$t({ defaultMessage: '上次操作未收到回复，请先确认结果' })}
        facts={[
          [$t({ defaultMessage: '账户名称' }), account.name],
          [$t({ defaultMessage: '金额' }), `¥${twoDecimals(money)}`],
        ]}
      />
    </ScrollView>
    <ConfirmFooter onPress={onLook}>{$t({ defaultMessage: '查询结果' })}</ConfirmFooter>
  </Page>
);
