import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ChartWrapper } from '#/components/chart/ChartWrapper';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import {
  type CollectionQuery,
  type CouponMoney,
  couponTable,
  getMemberData,
  getOfflineData,
  getOnlineData,
  getOrderData,
  type MemberMoney,
  type PaidMoney,
} from '#/screens/report/revenue-collection-report-v2/businessCollection';
import { CollectionSection } from '#/screens/report/revenue-collection-report-v2/CollectionSection';
import { $t } from '#/services/text/intl';
import { DataTable } from '#/trade/report/DataTable';
import type { NamedValue } from '#/trade/report/figureText';
import type { ReportQuery } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';
import { ValueCards } from '#/trade/report/ValueCards';

interface Asked {
  query: ReportQuery;
  asked: CollectionQuery;
}

interface Props<Answer extends object> extends Asked {
  load: (query: CollectionQuery) => Promise<Answer | undefined>;
  children: (answer: Partial<Answer>) => ReactNode;
}

/** Loads the data of a tab when it opens. Without branches no request is sent. */
function Answered<Answer extends object>({ query, asked, load, children }: Props<Answer>) {
  const from = useAnswer({ query, asked }, async (question): Promise<Partial<Answer>> => {
    return (question.asked.branchNums.length && (await load(question.asked))) || {};
  });
  return (
    <Loaded from={from}>
      {(answer) => <ScrollView contentContainerStyle={styles.page}>{children(answer)}</ScrollView>}
    </Loaded>
  );
}

const paymentParts = (rows: readonly PaidMoney[] = []): NamedValue[] =>
  rows.map(({ paymentType = '', money }) => ({ name: paymentType, value: money }));
const couponParts = (rows: readonly CouponMoney[] = []): NamedValue[] =>
  rows.map(({ couponPlatformType = '', couponDetailSaleMoney }) => ({
    name: couponPlatformType,
    value: couponDetailSaleMoney,
  }));

export const OfflineCollectionTab = (question: Asked) => (
  <Answered {...question} load={getOfflineData}>
    {({ content, summary }) => {
      const { paymentMoneys, couponPlatformTypeMoneys, otherInoutMoneys } = content?.[0] ?? {};
      return (
        <>
          <CollectionSection
            header={{ name: $t({ defaultMessage: '营业额(不含券)' }), value: summary?.paymentReceiptMoneySum }}
            contentTitle={$t({ defaultMessage: '支付明细构成' })}
            content={paymentParts(paymentMoneys)}
          />
          <CollectionSection
            header={{ name: $t({ defaultMessage: '营业额(含券售价)' }), value: summary?.paymentCouponReceiptMoneySum }}
            contentTitle={$t({ defaultMessage: '券售价(实收)构成' })}
            content={couponParts(couponPlatformTypeMoneys)}
            grid={{ ...couponTable(), data: couponPlatformTypeMoneys ?? [] }}
          />
          <CollectionSection
            header={{ name: $t({ defaultMessage: '其他收支' }), value: summary?.otherInoutMoneySum }}
            contentTitle={$t({ defaultMessage: '支付明细构成' })}
            content={paymentParts(otherInoutMoneys)}
          />
        </>
      );
    }}
  </Answered>
);

export const OnlineRetailCollectionTab = (question: Asked) => (
  <Answered {...question} load={getOnlineData}>
    {({ content, summary }) => {
      const { paymentMoneys, couponPlatformTypeMoneys } = content?.[0] ?? {};
      const tooltip = $t({ defaultMessage: '营业额不含运费' });
      return (
        <>
          <CollectionSection
            header={{ name: $t({ defaultMessage: '营业额(不含券)' }), value: summary?.paymentReceiptMoneySum }}
            headerExtra={{ name: $t({ defaultMessage: '运费' }), value: summary?.orderPostFeeSum }}
            tooltip={tooltip}
            contentTitle={$t({ defaultMessage: '支付明细构成' })}
            content={paymentParts(paymentMoneys)}
          />
          <CollectionSection
            header={{ name: $t({ defaultMessage: '营业额(含券售价)' }), value: summary?.paymentCouponReceiptMoneySum }}
            tooltip={tooltip}
            contentTitle={$t({ defaultMessage: '券明细构成' })}
            content={couponParts(couponPlatformTypeMoneys)}
            grid={{ ...couponTable(), data: couponPlatformTypeMoneys ?? [] }}
          />
        </>
      );
    }}
  </Answered>
);

const memberTables = (): { title: string; cols: { key: MemberMoney; name: string }[] }[] => [
  {
    title: $t({ defaultMessage: '储值卡' }),
    cols: [
      { key: 'cardDepositMoney', name: $t({ defaultMessage: '卡存款' }) },
      { key: 'cardRelateMoney', name: $t({ defaultMessage: '续卡收入' }) },
      { key: 'cardReplaceMoney', name: $t({ defaultMessage: '换卡收入' }) },
    ],
  },
  {
    title: $t({ defaultMessage: '付费会员' }),
    cols: [
      { key: 'paidMembershipSignMoney', name: $t({ defaultMessage: '付费会员销售' }) },
      { key: 'paidMembershipReSignMoney', name: $t({ defaultMessage: '付费会员复购' }) },
      { key: 'paidMembershipRelateMoney', name: $t({ defaultMessage: '付费会员续费' }) },
      { key: 'paidMembershipReturnMoney', name: $t({ defaultMessage: '付费会员退款' }) },
    ],
  },
];

export const MemberCollectionTab = (question: Asked) => (
  <Answered {...question} load={getMemberData}>
    {({ content, summary }) => {
      const tables = memberTables().map(({ title, cols }) => {
        const total = Object.fromEntries(cols.map(({ key }) => [key, summary?.[`${key}Sum`]]));
        return (
          <Titled key={title} title={title}>
            <DataTable
              titleCol={{ key: 'paymentType', name: $t({ defaultMessage: '支付方式' }) }}
              cols={cols}
              data={[{ paymentType: '合计', ...total }, ...(content ?? [])]}
              size="large"
            />
          </Titled>
        );
      });
      const cards = [
        { key: 'change', name: $t({ defaultMessage: '老会员转卡金额' }), value: summary?.cardChangeMoneySum },
        { key: 'revoke', name: $t({ defaultMessage: '卡回收金额' }), value: summary?.cardRevokeMoneySum },
        { key: 'changeIn', name: $t({ defaultMessage: '零钱包存入金额' }), value: summary?.cardChnageInMoneySum },
      ];
      return (
        <>
          {tables[0]}
          <ValueCards cards={cards} />
          {tables[1]}
        </>
      );
    }}
  </Answered>
);

export const OrderAggregationTab = (question: Asked) => (
  <Answered {...question} load={getOrderData}>
    {({ content }) => {
      const platforms = content?.[0]?.paymentMoneys ?? [];
      const cols = [
        { key: 'money', name: $t({ defaultMessage: '收款金额' }) },
        { key: 'orderPostFee', name: $t({ defaultMessage: '运费' }) },
        {
          key: 'receiptMoney',
          name: $t({ defaultMessage: '营业额' }),
          tooltip: $t({ defaultMessage: '营业额不含运费' }),
        },
      ];
      return (
        <>
          <DataTable
            titleCol={{ key: 'paymentType', name: $t({ defaultMessage: '三方平台' }) }}
            cols={cols}
            data={platforms}
            size="large"
          />
          <Titled title={$t({ defaultMessage: '商家实收占比图' })}>
            {platforms.length ? (
              <View style={styles.chart}>
                <ChartWrapper
                  type="pie"
                  source={platforms.map(({ paymentType = '', money }) => [paymentType, Number(money) || 0])}
                />
              </View>
            ) : (
              <NoData text={$t({ defaultMessage: '暂无数据~' })} />
            )}
          </Titled>
        </>
      );
    }}
  </Answered>
);

const Titled = ({ title, children }: { title: string; children: ReactNode }) => (
  <View>
    <Text size="h2" color="dark" fontWeight="bold" style={styles.title}>
      {title}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  page: { paddingBottom: whitespace_lg },
  title: { padding: whitespace_lg },
  chart: { height: scaleSize(300), backgroundColor: '#fff' },
});
