import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChartWrapper } from '#/components/chart/ChartWrapper';
import { useLoad } from '#/components/hooks/useLoad';
import { ComparedCard } from '#/components/money/ComparedCard';
import { Loaded } from '#/components/page/Loaded';
import { PickItem } from '#/components/picker/PickItem';
import { pickFrom } from '#/components/picker/pickFrom';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { getSingleSource, type PromotionMetric } from '#/screens/report/promotion-report/effect';
import { getSingleData } from '#/screens/report/promotion-report/loadEffect';
import {
  type GoodsAtPromotionPrice,
  maySeePromotionProfit,
  type PromotionActivity,
  promotedName,
} from '#/screens/report/promotion-report/promotions';
import type { Params as GoodsOffer } from '#/screens/report/promotion-report/search';
import { $t } from '#/services/text/intl';

const pickPromoted = async (offer: GoodsOffer) =>
  (await pickFrom<[GoodsAtPromotionPrice]>('report/promotion-report/search', offer, 'onPress'))?.[0];

/** Shows the effect of the promotion on a chosen product. */
export function GoodsEffect({ activity }: { activity: PromotionActivity }) {
  const [goods, setGoods] = useState<GoodsAtPromotionPrice>();
  return (
    <>
      <PickItem
        title={$t({ defaultMessage: '单品分析' })}
        extra={goods && promotedName(goods)}
        placeholder={$t({ defaultMessage: '选择单品' })}
        pick={() => pickPromoted({ item: goods, goods: activity.policyPromotionDetails })}
        onChange={setGoods}
      />
      {goods && <ChosenGoods activity={activity} goods={goods} />}
    </>
  );
}

function ChosenGoods({ activity, goods }: { activity: PromotionActivity; goods: GoodsAtPromotionPrice }) {
  const single = useLoad(async () => {
    const { inventory, ...data } = await getSingleData(activity, goods);
    return { ...data, source: getSingleSource(data.amount, inventory) };
  }, [activity, goods]);
  const figure = (name: string, { curr, prev }: PromotionMetric) => (
    <View style={styles.figure}>
      <ComparedCard name={name} value={curr} prevValue={prev} precision={2} />
    </View>
  );
  return (
    <View style={styles.goods}>
      <Loaded from={single}>
        {({ money, amount, profit, source }) => (
          <>
            <View style={styles.figures}>
              {figure($t({ defaultMessage: '销售金额' }), money)}
              {figure($t({ defaultMessage: '商品销售量' }), amount)}
              {maySeePromotionProfit() && figure($t({ defaultMessage: '毛利' }), profit)}
            </View>
            <ChartWrapper type="line" source={source} multiYAxis />
          </>
        )}
      </Loaded>
    </View>
  );
}

const styles = StyleSheet.create({
  goods: { height: scaleSize(700), padding: whitespace_lg, backgroundColor: '#fff' },
  figures: { flexDirection: 'row', gap: whitespace, marginBottom: whitespace },
  figure: { flex: 1 },
});
