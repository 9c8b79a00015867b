import { StyleSheet, View } from 'react-native';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import type { GradeLine } from '#/trade/goods/record/goodsDraft';
import { gradeNames } from '#/trade/goods/record/gradeLines';

interface Props {
  line: GradeLine;
  /** Supermarkets distinguish grades by their rate instead. */
  hasLevel: boolean;
  onPress?: () => void;
}

/** Shows one grade of a product. */
export function GradeCard({ line, hasLevel, onPress }: Props) {
  const { level2Price, level3Price, level4Price } = useAppInfo(({ preferences }) => preferences);
  const prices: [label: string, price: number | undefined, isShown: boolean][] = [
    [$t({ defaultMessage: '标准价' }), line.itemGradeRegularPrice, true],
    [$t({ defaultMessage: '售价2' }), line.itemGradeLevel2Price, level2Price],
    [$t({ defaultMessage: '售价3' }), line.itemGradeLevel3Price, level3Price],
    [$t({ defaultMessage: '售价4' }), line.itemGradeLevel4Price, level4Price],
  ];
  const facts = [
    hasLevel && $t({ defaultMessage: '级别：{level}' }, { level: gradeNames()[line.itemGradeType ?? 0] ?? '' }),
    $t({ defaultMessage: '条码：{code}' }, { code: line.itemGradeBarcode ?? '' }),
    $t({ defaultMessage: '前台折扣：{value}' }, { value: yesOrNo(line.itemGradeDiscounted) }),
    $t({ defaultMessage: '前台议价：{value}' }, { value: yesOrNo(line.itemGradeChangePriceFlag) }),
    $t({ defaultMessage: '积分：{value}' }, { value: yesOrNo(line.itemGradePointActived) }),
    $t({ defaultMessage: '是否停售：{value}' }, { value: yesOrNo(line.itemGradeSaleCeaseFlag) }),
  ];
  return (
    <Card
      onPress={onPress}
      header={[line.itemGradeCode, line.itemGradeName, line.itemGradePinyin].filter(Boolean).join('|')}
      footer={
        <View style={styles.row}>
          {facts.map(
            (fact) =>
              fact && (
                <Text key={fact} size="h4" color="grey">
                  {fact}
                </Text>
              ),
          )}
        </View>
      }
    >
      <View style={styles.row}>
        {prices.map(
          ([label, price, isShown]) =>
            isShown && (
              <Text key={label} size="h3" color="dark">
                {label} <Text color="primary">¥{unitPriceText(price)}</Text>
              </Text>
            ),
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace * 2, rowGap: whitespace },
});
