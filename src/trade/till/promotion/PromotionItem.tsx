import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields, settleFields } from '#/components/form/FormFields';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { Form } from '#/components/input/Form';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import type { GoodsRecord } from '#/services/goods/records';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { Figures } from '#/trade/till/Figures';
import { marginText, priceText, transferPriceText } from '#/trade/till/priceTexts';
import type { Promotion } from '#/trade/till/promotion/promotion';
import { promotedKey, replacePromoted } from '#/trade/till/promotion/promotionGoods';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import type { LineOf } from '#/trade/till/promotion/promotionRules';

export interface PromotionItemParams {
  /** The key of the open promotion. Default: the unfinished one. */
  doc: string | undefined;
  /** The key of the line. */
  line: string;
  /** The current record of the product. */
  goods?: GoodsRecord;
}

interface Props<Order extends Promotion> {
  kind: PromotionKind<Order>;
  navigation: ScreenNavigation;
  order: Order;
  line: LineOf<Order>;
  goods?: GoodsRecord;
  onChange: (line: LineOf<Order>) => void;
}

function LineForm<Order extends Promotion>({ kind, navigation, order, line, goods, onChange }: Props<Order>) {
  const groups = () => [{ rows: kind.lineRows?.(order) ?? [] }];
  const [edited, setEdited, handBack] = useWorkingCopy<LineOf<Order>>(navigation, {
    value: line,
    onChange: (copy) => onChange(settleFields(copy, groups)),
    check: (copy) => kind.lineProblem?.(settleFields(copy, groups), order),
  });
  const { posVariant } = line;
  const transferPrice = goods ? goods.itemTransferPrice : posVariant.itemTransferPrice;
  const priceOf = (each: LineOf<Order>) => kind.linePrice?.(each, order);
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <Card>
          <GoodsItem itemName={posVariant.itemName} posImageDTOS={goods?.posImageDTOS} itemSpec={goods?.itemSpec ?? ''}>
            {!!goods && (
              <Text size="sm" color="grey">
                {$t({ defaultMessage: '基本单位：{itemUnit}' }, { itemUnit: goods.itemUnit })}
              </Text>
            )}
          </GoodsItem>
          <Figures
            of={[
              [$t({ defaultMessage: '标准售价' }), priceText(posVariant.itemRegularPrice)],
              [$t({ defaultMessage: '配送价' }), transferPriceText(transferPrice)],
              // Shows the margin also for goods that had no sale price before.
              (priceOf(line) ?? priceOf(edited)) !== undefined && [
                $t({ defaultMessage: '预计毛利' }),
                marginText(priceOf(edited), transferPrice),
              ],
            ]}
          />
        </Card>
        <FormFields draft={edited} onChange={setEdited} groups={groups()} />
      </ScrollView>
      <ConfirmFooter onPress={handBack}>{$t({ defaultMessage: '确定' })}</ConfirmFooter>
    </Form>
  );
}

interface ItemProps<Order extends Promotion> extends PromotionItemParams {
  kind: PromotionKind<Order>;
  navigation: ScreenNavigation;
}

/** The prices of one line in an open promotion. */
export function PromotionItem<Order extends Promotion>({ kind, navigation, line: key, goods }: ItemProps<Order>) {
  const promotion = useDocument(kind.slice);
  const order = useDocumentState(promotion, (state) => state.order);
  const line = order.details.find((each) => promotedKey(each) === key) as LineOf<Order> | undefined;
  if (!line) return null;
  const keep = (edited: LineOf<Order>) => replacePromoted(promotion, edited);
  return <LineForm kind={kind} navigation={navigation} order={order} line={line} goods={goods} onChange={keep} />;
}
