import { ScrollView } from 'react-native';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { type FundAccount, findonewithdraw, queryAppealResult } from '#/services/fund/fundAccountService';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { withdrawalTag } from '#/trade/fund/account/withdrawal';
import { existing } from '#/trade/fund/moneyRecord';

export interface Params {
  order: FundAccount;
  /** The id of the withdrawal. */
  id: string;
}

const colors: Record<string, string> = { WITHDRAWING: 'warning', SUCCESS: 'primary' };

/** Shows a withdrawal. An unfinished one can be checked by the fund server. */
function WithdrawalRecord({ navigation, route }: ScreenProps<Params>) {
  const { order, id } = route.params;
  const record = useLoad(() => existing(findonewithdraw(id)), [id]);
  const { run: appeal } = useRequest(queryAppealResult, {
    onSuccess: () =>
      navigation.navigate('fund/accounts/result', { title: $t({ defaultMessage: '操作成功' }), type: 'success' }),
  });
  return (
    <Page>
      <ScrollView>
        <InfoCard
          title={$t({ defaultMessage: '提现账户信息' })}
          facts={[
            [$t({ defaultMessage: '账户编号' }), order.id],
            [$t({ defaultMessage: '账户名称' }), order.name],
            [$t({ defaultMessage: '所属组织' }), order.group?.name],
          ]}
        />
        <Loaded from={record}>
          {(withdrawal) => (
            <InfoCard
              title={$t({ defaultMessage: '提现详情' })}
              facts={[
                [$t({ defaultMessage: '提现单据号' }), withdrawal.request_id],
                [
                  $t({ defaultMessage: '提现状态' }),
                  <Text key="" size="h3" color={colors[withdrawal.state ?? ''] ?? 'error'}>
                    {withdrawalTag(withdrawal).text}
                  </Text>,
                ],
                [$t({ defaultMessage: '提现金额' }), twoDecimals(withdrawal.amount)],
                [$t({ defaultMessage: '实提金额' }), twoDecimals(withdrawal.actual_amount)],
                [$t({ defaultMessage: '提现时间' }), withdrawal.operate_at],
                [$t({ defaultMessage: '提现操作人' }), withdrawal.operate_by_name],
                [$t({ defaultMessage: '提现备注' }), withdrawal.remark],
                [$t({ defaultMessage: '第三方流水号' }), withdrawal.transaction_no],
              ]}
            />
          )}
        </Loaded>
      </ScrollView>
      {record.data?.state === 'WITHDRAWING' && (
        <SubmitFooter
          left={null}
          center={null}
          right={$t({ defaultMessage: '申诉' })}
          onSubmit={() => void appeal(id)}
        />
      )}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts/record',
  component: WithdrawalRecord,
  options: { title: $t({ defaultMessage: '提现记录' }) },
});
