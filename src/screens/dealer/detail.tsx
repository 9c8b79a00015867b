import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace } from '#/components/theme/themeTokens';
import { RichTextView } from '#/components/web/RichTextView';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { unitChoice } from '#/documents/lineFields';
import { GoodsIntro, GoodsRows } from '#/screens/dealer/GoodsIntro';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { getDealerItemDetail, getItemPreMemo } from '#/services/goods/goodsService';
import { isLotItem } from '#/services/goods/isLotItem';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { may } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  BOOKING_PRICE,
  type Booking,
  orderLine,
  removeBookingLine,
  savedQtyOf,
  useBooking,
  useBookingOrder,
} from '#/trade/wholesale/booking/booking';
import { orderedAs, withTips } from '#/trade/wholesale/booking/bookingLines';
import { cartMoney } from '#/trade/wholesale/portal/cartMoney';
import { goodsOfDealerLine, orderUnits } from '#/trade/wholesale/portal/dealerGoods';
import { refreshed, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { confirmCheck } from '#/trade/wholesale/wholesaleQuantityRules';

export interface Params {
  doc: string | undefined;
  /** A line of the cart, or a new one. */
  item: WholesaleLine;
  /** Read by the screen unless given. */
  goods?: WholesaleGoods;
}

interface Props extends ScreenProps<Params> {
  booking: Booking;
  goods: WholesaleGoods;
}

/** Returns further data of the goods. The screen works without them. */
async function readMore({ itemNum }: WholesaleLine, clientFid: string) {
  const asksMemo = hasFeature('wholesaleItemMemo');
  const [page, memos] = await Promise.all([
    getDealerItemDetail({ itemNum }),
    asksMemo ? getItemPreMemo({ itemNums: [itemNum], clientFid }) : undefined,
  ]);
  return { description: page?.itemDetailContext, memo: memos?.[itemNum] };
}

/** Shows a product, and changes its ordered quantity. */
function Detail({ navigation, route, booking, goods }: Props) {
  const { item } = route.params;
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const { branchNum, clientFid } = useBookingOrder(booking);
  const opened = useMemo(() => refreshed(item, goods), [item, goods]);
  const { line: edited, change } = useLineEdit(opened, orderedAs(goods));
  const [memo, setMemo] = useState<string>();
  const { data: more } = useLoad(() => readMore(item, clientFid), [item, clientFid], { onError: console.warn });
  const knownMemo = item.itemMemo || more?.memo || '';
  const line = { ...edited, itemMemo: memo ?? knownMemo };
  const units = orderUnits(line, goods);
  const isUnitFixed =
    (setting.appCanNotEditWholesaleUnit && setting.appUnableEditWholesaleUnit) ||
    (setting.enableInventoryLnDetailRate && isLotItem({ itemCostMode: goods.itemCostMode, branchNum })) ||
    (setting.enableAssistUnit && !!line.itemAssistUnit);
  const mayPrice = may(BOOKING_PRICE);

  const finish = async () => {
    const savedQty = savedQtyOf(item, booking.get());
    const verdict = confirmCheck(line, goods, setting, user, { ...item, savedQty });
    if (typeof verdict === 'object') return Modal.error(verdict.refusal);
    const question = $t({ defaultMessage: '超过促销限购数量，继续添加商品按原价批发' });
    if (verdict === 'askQuota' && !(await confirm(question))) return;
    if (verdict === 'remove') removeBookingLine(booking, item);
    else orderLine(booking, withTips(line));
    closeScreen(navigation, route);
  };

  return (
    <LineEditor
      head={
        <>
          <GoodsIntro goods={goods} line={line} />
          <List style={styles.rows}>
            <GoodsRows goods={goods} line={item} />
          </List>
        </>
      }
      fields={[
        {
          title: $t({ defaultMessage: '订货数量' }),
          value: line.itemUseQty,
          onChange: change.useQty,
          precision: setting.wholesaleBookIntegerOnly ? 0 : 3,
          // Clients also open goods to read about them.
          autoFocus: false,
          extra: isUnitFixed ? line.itemUseUnit : unitChoice(line, change, units),
        },
      ]}
      beside={$t({ defaultMessage: '小计：¥{money}' }, { money: mayPrice ? moneyText(cartMoney([line])) : '***' })}
      entered={[edited, line.itemMemo !== knownMemo]}
      onConfirm={finish}
    >
      <LineMemo
        line={line}
        placeholder={$t({ defaultMessage: '填写备注' })}
        maxLength={125}
        onChange={({ itemMemo }) => setMemo(itemMemo)}
      />
      <ListItem
        title={$t({ defaultMessage: '不允许退货' })}
        extra={
          line.noAllowReturn ? (
            <Text size="h3" color="error" fontWeight="bold">
              {$t({ defaultMessage: '是' })}
            </Text>
          ) : (
            $t({ defaultMessage: '否' })
          )
        }
      />
      {!!goods.itemPolicyPromotionPriceDTO && (
        <ListItem
          arrow
          title={$t({ defaultMessage: '促销信息' })}
          onPress={() => navigate('dealer/policy-details', { goods })}
        />
      )}
      {!!more?.description && (
        <View style={styles.description}>
          <RichTextView html={more.description} showImage nestedScrollEnabled />
        </View>
      )}
    </LineEditor>
  );
}

function DetailScreen(props: ScreenProps<Params>) {
  const booking = useBooking();
  const { item, goods: given } = props.route.params;
  const found = useLoad(
    async () => given ?? goodsOfDealerLine(booking.get().order, item.itemNum),
    [booking, item, given],
  );
  return <Loaded from={found}>{(goods) => <Detail {...props} booking={booking} goods={goods} />}</Loaded>;
}

const styles = StyleSheet.create({
  rows: { marginVertical: whitespace },
  description: { height: scaleSize(750), marginTop: whitespace, backgroundColor: '#fff' },
});

export const StackScreen = defineScreen<Params>({
  name: 'dealer/detail',
  component: DetailScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
