import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { useRequestGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { Text } from '#/components/text/Text';
import {
  bottom_border_color,
  error_color,
  info_color,
  primary_color,
  whitespace_lg,
  whitespace_sm,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { PricedAmount } from '#/documents/PricedAmount';
import { product } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isLine } from '#/trade/requisition/cart';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { RequestAmount } from '#/trade/requisition/RequestAmount';
import { RequestLinePrice } from '#/trade/requisition/RequestLinePrice';
import { createRequestLine, type RequestGoods, type TransferPromotion } from '#/trade/requisition/requestLine';
import { DIRECT_SALE } from '#/trade/requisition/requestQuantity';
import { type Requisition, requestPrice } from '#/trade/requisition/requisition';

interface Props {
  requisition: Requisition;
  goods: RequestGoods;
  /** The category of the goods allows more than the stock of the centre. */
  mayExceedStock?: boolean;
  onPress: (goods: RequestGoods) => void;
}

const SHOWN_PROMOTIONS = 5;
/** The number of shown labels of each kind. */
const SHOWN_LABELS = 3;

/** Returns a short text about a promotion. */
function promotionText(promotion: TransferPromotion, seesPrices: boolean): string | undefined {
  const { quantityPriceType, policyType, reserveItemUseQty: from } = promotion;
  if (quantityPriceType === 0) {
    const price = seesPrices ? unitPriceText(promotion.quantitySpecialUsePrice) : '***';
    return $t(
      { defaultMessage: '起始数量{from}，特价{price}/{unit}' },
      { from, price, unit: promotion.quantitySpecialUseUnit ?? '' },
    );
  }
  if (quantityPriceType === 1)
    return $t(
      { defaultMessage: '起始数量{from}，折扣{discount}折' },
      { from, discount: product(promotion.quantitySpecialUsePrice ?? 0, 10) },
    );
  if (policyType !== '配送超量赠送') return undefined;
  return $t(
    { defaultMessage: '订购数量{from}，赠[{present}]{amount}/{unit}' },
    {
      from,
      present: promotion.presentItemName ?? '',
      amount: promotion.presentAmount ?? 0,
      unit: promotion.presentUnit ?? '',
    },
  );
}

/** Returns the sales classes of a product at the centre and at the shop, and its labels. */
function marksOf({ outMoneyABC, moneyABC, itemLabelList, appItemLabels }: RequestGoods) {
  const labels = [itemLabelList, appItemLabels].flatMap((list) => list?.slice(0, SHOWN_LABELS) ?? []);
  const marks: [text: string | undefined, color: string][] = [
    [outMoneyABC, error_color],
    [moneyABC, info_color],
    ...labels.map(({ itemLabelName, colour }): [string, string] => [itemLabelName, colour || primary_color]),
  ];
  return marks.filter(([text]) => text);
}

/** A product that a shop can order, with the quantity in the cart. */
export const RequestGoodsRow = memo(function RequestGoodsRow({ requisition, goods, mayExceedStock, onPress }: Props) {
  const setting = useSession((state) => state.setting);
  const ordered = useDocumentState(requisition, ({ details }) => details.find(isLine(goods)));
  const policy = useDocumentState(requisition, (cart) => cart.policy);
  const cart = requisition.get();
  const authority = requestPrice(cart);
  const isDirect = cart.requestOrderType === DIRECT_SALE;
  const [facts, figures] = useRequestGoodsLayout(goods, isDirect);
  const line = ordered ?? atRequestPolicyPrice(createRequestLine(goods), policy, setting);
  const requestOverCenterInventoryQty = mayExceedStock || line.requestOverCenterInventoryQty;
  const promotions = (goods.transferPromotions ?? []).slice(0, SHOWN_PROMOTIONS).reverse();
  const marks = marksOf(goods);

  return (
    <CardPress onPress={() => onPress(goods)} style={styles.row}>
      <GoodsView
        itemName={goods.itemName}
        marks={goods.transferPromotions?.length ? $t({ defaultMessage: '[促]' }) : undefined}
        posImageDTOS={goods.posImageDTOS}
        numberOfLines={2}
        mandatory={goods.boundGood}
        recommend={goods.itemTag === 2}
        recommendNewIcon
        newFlag={goods.newItem}
        bordered={!figures.length}
        extra={[
          ...promotions.map((promotion, index) => {
            const text = promotionText(promotion, may(authority));
            return (
              text && (
                <Text key={`promotion${index}`} size="sm" color="error">
                  {text}
                </Text>
              )
            );
          }),
          ...facts,
          marks.length > 0 && (
            <View key="marks" style={styles.marks}>
              {marks.map(([text, color], index) => (
                <View key={index} style={[styles.mark, { borderColor: color }]}>
                  <Text size="sm" color={color}>
                    {text}
                  </Text>
                </View>
              ))}
            </View>
          ),
        ]}
      >
        <PricedAmount price={<RequestLinePrice line={line} authority={authority} />}>
          <RequestAmount
            requisition={requisition}
            line={{ ...line, requestOverCenterInventoryQty }}
            posItemKits={goods.posItemKits}
          />
        </PricedAmount>
      </GoodsView>
      {figures.length > 0 && (
        <View style={styles.figures}>
          {figures.map((figure) => (
            <View key={figure.key} style={styles.figure}>
              {figure}
            </View>
          ))}
        </View>
      )}
    </CardPress>
  );
});

const styles = StyleSheet.create({
  row: { backgroundColor: '#fff' },
  marks: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace_xs },
  mark: { paddingHorizontal: whitespace_xs, borderWidth: StyleSheet.hairlineWidth, borderRadius: 2 },
  figures: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginLeft: whitespace_lg,
    paddingBottom: whitespace_sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  figure: { width: '50%' },
});
