import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { ShadowCard } from '#/components/page/ShadowCard';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { promotedBranches } from '#/screens/report/promotion-report/effect';
import {
  dayIn,
  type GoodsAtPromotionPrice,
  type PromotionActivity,
  promotedName,
  timeOf,
} from '#/screens/report/promotion-report/promotions';
import { shortWeekdays } from '#/services/dates/weekday';
import { getItemsByField } from '#/services/goods/goodsService';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { product } from '#/services/numbers/round';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { yesOrNo } from '#/services/text/yesOrNo';
import { Figures } from '#/trade/till/Figures';
import { limitText } from '#/trade/till/promotion/limitText';

const activeDays = (activity: PromotionActivity): string => {
  const flags = [
    activity.policyMonActived,
    activity.policyTuesActived,
    activity.policyWedActived,
    activity.policyThursActived,
    activity.policyFriActived,
    activity.policySatActived,
    activity.policySunActived,
  ];
  return shortWeekdays()
    .filter((_, day) => flags[day])
    .join();
};

const figure = (value: unknown): string => String(formatNumberWithCommas(value) ?? '');

/** Shows the time, the branches, the customers and the goods of a promotion. */
export const PromotionTerms = ({ activity }: { activity: PromotionActivity }) => (
  <ScrollView contentContainerStyle={styles.cards}>
    <Section icon="calendar-clock" title={$t({ defaultMessage: '促销时间' })}>
      <Row label={$t({ defaultMessage: '开始日期' })} value={dayIn(activity.policyDateFrom)} />
      <Row label={$t({ defaultMessage: '结束日期' })} value={dayIn(activity.policyDateTo)} />
      <Row label={$t({ defaultMessage: '开始时间' })} value={timeOf(activity.policyTimeFrom)} />
      <Row label={$t({ defaultMessage: '结束时间' })} value={timeOf(activity.policyTimeTo)} />
      <Row label={$t({ defaultMessage: '星期' })} value={activeDays(activity)} />
      <Row label={$t({ defaultMessage: '重复' })} value={inWords(activity.policyPromotionRepeatType)} />
      <Row label={$t({ defaultMessage: '直到' })} value={dayIn(activity.policyPromotionRepeatEnd)} />
    </Section>
    <Section icon="id-card" title={$t({ defaultMessage: '会员详情' })}>
      <Row label={$t({ defaultMessage: '仅使用会员卡' })} value={yesOrNo(activity.policyCardOnly)} />
      <Row label={$t({ defaultMessage: '会员仅使用一次' })} value={yesOrNo(activity.policyPromotionCardOnce)} />
    </Section>
    <Section icon="store" title={$t({ defaultMessage: '应用门店' })}>
      <Tags of={promotedBranches(activity).map(({ branchName }) => branchName)} />
    </Section>
    <Section
      icon="hourglass"
      title={$t({ defaultMessage: '活动总量限制' })}
      value={String(activity.policyPromotionTotalLimit ?? '')}
    />
    <Section icon="tag-yuan" title={$t({ defaultMessage: '特价类型' })} value={inWords(activity.policyPromotionType)}>
      <Offer activity={activity} />
    </Section>
  </ScrollView>
);

/** Shows the goods and their discounts. */
function Offer({ activity }: { activity: PromotionActivity }) {
  const { policyPromotionType: type, policyPromotionDiscount: discount, policyPromotionDetails: lines } = activity;
  if (type === '单品特价')
    return lines.map((line) => (
      <GoodsLine key={line.policyPromotionDetailNum} line={line} price={line.policyPromotionDetailSpecialPrice} />
    ));
  const rate = <Row label={$t({ defaultMessage: '折扣率' })} value={figure(discount)} />;
  if (type === '单品折扣')
    return (
      <>
        {rate}
        {lines.map((line) => (
          <GoodsLine
            key={line.policyPromotionDetailNum}
            line={line}
            price={product(line.policyPromotionDetailStdPrice ?? 0, discount ?? 1)}
          />
        ))}
      </>
    );
  return (
    <>
      {rate}
      {type === '类别折扣' && (
        <>
          <Heading>{$t({ defaultMessage: '应用类别' })}</Heading>
          <Tags of={activity.posItemTypes.map(({ posItemTypeName }) => posItemTypeName)} />
        </>
      )}
      {activity.itemExceptNums.length > 0 && <ExceptedGoods numbers={activity.itemExceptNums} />}
    </>
  );
}

const GoodsLine = ({ line, price }: { line: GoodsAtPromotionPrice; price: number }) => (
  <View style={styles.line}>
    <Text size="h3" color="dark">
      {promotedName(line)}
    </Text>
    <Figures
      of={[
        [$t({ defaultMessage: '标准价(元)' }), figure(line.policyPromotionDetailStdPrice)],
        [$t({ defaultMessage: '促销价(元)' }), figure(price)],
        [$t({ defaultMessage: '每单限量' }), limitText(line.policyPromotionDetailBillLimit)],
      ]}
    />
  </View>
);

/**
 * Shows the goods that are excluded. The terms are also useful without them, so nothing is shown while they load or
 * after a failure.
 */
function ExceptedGoods({ numbers }: { numbers: readonly number[] }) {
  const { data = [] } = useLoad(
    () => getItemsByField(' ', { branchNum: HEAD_OFFICE, itemNumString: numbers.join() }, 'itemEnName'),
    [numbers],
  );
  return (
    data.length > 0 && (
      <>
        <Heading>{$t({ defaultMessage: '例外商品' })}</Heading>
        <Tags of={data.map(promotedName)} />
      </>
    )
  );
}

interface SectionProps {
  icon: GlyphName;
  title: string;
  value?: string;
  children?: ReactNode;
}

const Section = ({ icon, title, value, children }: SectionProps) => (
  <ShadowCard vertical="large">
    <View style={styles.head}>
      <Icon name={icon} size={scaleSize(40)} color={primary_color} />
      <Text size="h1" color="dark" fontWeight="bold" style={styles.title}>
        {title}
      </Text>
      <Text size="h3" color="dark">
        {value}
      </Text>
    </View>
    {children}
  </ShadowCard>
);

const Row = ({ label, value }: { label: string; value?: string }) => (
  <View style={styles.row}>
    <Text size="h3" color="grey">
      {label}
    </Text>
    <Text size="h3" color="dark" style={styles.shrinks}>
      {orNone(value)}
    </Text>
  </View>
);

const Heading = ({ children }: { children: string }) => (
  <Text size="h3" color="grey" style={styles.row}>
    {children}
  </Text>
);

const Tags = ({ of: names }: { of: readonly string[] }) => (
  <View style={styles.tags}>
    {names.map((name, i) => (
      <View key={i} style={styles.tag}>
        <Text size="h4" color="primary">
          {name}
        </Text>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  cards: { paddingBottom: whitespace },
  head: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  title: { flex: 1 },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace, marginTop: whitespace },
  line: { marginTop: whitespace },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace_xs, marginTop: whitespace },
  // The width is a minimum, as long names need more.
  tag: {
    minWidth: scaleSize(130),
    minHeight: scaleSize(60),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: whitespace_xs,
    borderRadius: scaleSize(8),
    backgroundColor: '#D9EFE5',
  },
  shrinks: { flexShrink: 1 },
});
