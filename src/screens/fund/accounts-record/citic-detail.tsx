import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import type { CiticFlow, FlowRelatedDocuments } from '#/services/fund/fundFlowService';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RelatedDocuments } from '#/trade/fund/flow/RelatedDocuments';

export interface Params {
  res: { item: CiticFlow; detail?: FlowRelatedDocuments };
}

/** Shows a flow at 中信银行 or 通联支付. */
function CiticDetail({ route }: ScreenProps<Params>) {
  const { item, detail } = route.params.res;
  /** Returns a fact, or nothing if the value is missing or 0. */
  const told = (title: string, value: unknown, help = '') => !!value && ([title, String(value), help] as const);
  return (
    <Page>
      <ScrollView>
        <InfoCard
          title={$t({ defaultMessage: '详情' })}
          facts={[
            [$t({ defaultMessage: '交易流水号' }), item.transaction_no],
            told($t({ defaultMessage: '当前余额' }), item.balance),
            told(
              $t({ defaultMessage: '总动帐金额' }),
              item.total_amt,
              $t({ defaultMessage: '总动账金额=交易金额+手续费金额' }),
            ),
            told($t({ defaultMessage: '交易金额' }), item.trans_amt),
            told($t({ defaultMessage: '手续费金额' }), item.fee_amt),
            told($t({ defaultMessage: '对手方账号' }), item.target_account),
            told($t({ defaultMessage: '对手方户名' }), item.target_name),
            [$t({ defaultMessage: '交易时间' }), item.date_time],
            [$t({ defaultMessage: '交易类型' }), item.type],
            [$t({ defaultMessage: '交易备注' }), item.memo],
          ]}
        />
        <RelatedDocuments detail={detail} write={twoDecimals} />
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts-record/citic-detail',
  component: CiticDetail,
  options: { title: $t({ defaultMessage: '流水明细' }) },
});
