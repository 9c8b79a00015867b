import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import type { FlowRelatedDocuments } from '#/services/fund/fundFlowService';
import { money } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { numberPrecision } from '#/services/numbers/numberPrecision';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { UsualFlow } from '#/trade/fund/flow/flow';
import { flowTime } from '#/trade/fund/flow/flowRows';
import { RelatedDocuments } from '#/trade/fund/flow/RelatedDocuments';

export interface Params {
  res: { item: UsualFlow; detail?: FlowRelatedDocuments };
}

/** Returns payer and payee. The channel swaps their names in an income. */
function partiesOf(item: UsualFlow): Fact[] {
  const out = [item.account_out_name, item.account_out];
  const into = [item.account_in_name, item.account_in];
  const [payer, payee] = item.direction === '入账' ? [into, out] : [out, into];
  return [
    [$t({ defaultMessage: '出账方姓名' }), payer![0]],
    [$t({ defaultMessage: '出账方账号' }), payer![1]],
    [$t({ defaultMessage: '入账方姓名' }), payee![0]],
    [$t({ defaultMessage: '入账方账号' }), payee![1]],
  ];
}

function FlowDetail({ route }: ScreenProps<Params>) {
  const { item, detail } = route.params.res;
  return (
    <Page>
      <ScrollView>
        <InfoCard
          title={$t({ defaultMessage: '详情' })}
          facts={[
            [$t({ defaultMessage: '交易金额' }), money(item.amount)],
            !!item.flow_no && [$t({ defaultMessage: '交易流水号' }), item.flow_no],
            [$t({ defaultMessage: '第三方流水号' }), item.transaction_no],
            ...partiesOf(item),
            [$t({ defaultMessage: '交易创建时间' }), flowTime(item.create_date)],
            [$t({ defaultMessage: '交易类型' }), inWords(item.trade_type)],
            [$t({ defaultMessage: '交易备注' }), item.memo === 'null' ? '' : item.memo],
          ]}
        />
        <RelatedDocuments detail={detail} write={(amount) => numberPrecision(amount ?? 0)} />
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts-record/detail',
  component: FlowDetail,
  options: { title: $t({ defaultMessage: '流水明细' }) },
});
