import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm } from '#/components/overlay/ask';
import { Card } from '#/components/page/Card';
import { Footer } from '#/components/page/Footer';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { editImages } from '#/components/picker/pickers';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BasketLine } from '#/trade/warehouse/basketReturn/BasketLine';
import { BasketTotals } from '#/trade/warehouse/basketReturn/BasketTotals';
import { basketTotals, depositOf } from '#/trade/warehouse/basketReturn/basketReturn';
import type { StoredBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import { readReturn, voidReturn } from '#/trade/warehouse/basketReturn/voidReturn';
import type { CentreClient } from '#/trade/warehouse/logisticsService';

export interface Params {
  /** The application from the list. */
  item: StoredBasketReturn;
  /** The store's record at the centre with the application. */
  wmsCLient: Pick<CentreClient, 'branchNum'>;
}

/** The only state in which a store may withdraw an application. */
const AWAITING_REPLY = 3;

/** Shows the store's returned baskets, and those that the centre has confirmed. */
function ReturnDetail({ navigation, route }: ScreenProps<Params>) {
  const { item, wmsCLient } = route.params;
  const found = useLoad(() => readReturn(item.basketReturnOrderFid, wmsCLient.branchNum), [item, wmsCLient]);

  const showPictures = () => {
    const pictures = found.data?.wmsAttachementDTOS ?? [];
    const images = pictures.map(({ wmsAttachementNum, wmsAttachementUrl }) => ({
      id: String(wmsAttachementNum ?? ''),
      url: wmsAttachementUrl ?? '',
      deleted: false,
    }));
    void editImages({ images, editable: false });
  };
  const take = useSteps(() => void found.reload());
  const voiding: Step<StoredBasketReturn> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: ({ stateCode }) => stateCode === AWAITING_REPLY,
    checks: [() => confirm($t({ defaultMessage: '请确认是作废单据?' }), { title: $t({ defaultMessage: '作废' }) })],
    act: () => voidReturn(item, wmsCLient.branchNum),
    after: () => navigate('wms/return-basket/orders'),
  };
  const order = found.data ?? item;
  const pictures = { title: $t({ defaultMessage: '附件' }), onPress: showPictures };
  const voids = voiding.isOffered(order) && { title: voiding.text, onPress: () => void take(voiding, order) };
  useHeaderActions(navigation, voids ? [voids, pictures] : [pictures]);

  return <Loaded from={found}>{(order) => <ReturnView order={order} />}</Loaded>;
}

function ReturnView({ order }: { order: StoredBasketReturn }) {
  const lines = order.basketReturnOrderDetails ?? [];
  const totals = basketTotals(
    lines.map(({ price, returnConfirmQty, lossConfirmQty }) => ({
      price,
      returned: returnConfirmQty,
      lost: lossConfirmQty,
    })),
  );
  return (
    <Page>
      <VirtualList
        data={lines}
        keyExtractor={(line) => `${line.basketReturnOrderFid}${line.basketReturnOrderDetailNum}`}
        ItemSeparatorComponent={WhiteSpace}
        ListHeaderComponent={
          <InfoCard
            facts={[
              [$t({ defaultMessage: '单据号' }), order.basketReturnOrderFid],
              [$t({ defaultMessage: '申请门店' }), order.clientName],
              [$t({ defaultMessage: '审核时间' }), order.auditTime],
              [$t({ defaultMessage: '处理时间' }), order.handleTime],
              !!order.reason && [$t({ defaultMessage: '拒绝原因' }), order.reason],
            ]}
          />
        }
        renderItem={({ item: line }) => <OrderItem {...line} />}
      />
      <Footer>
        <Card>
          <BasketTotals
            lines={[
              [$t({ defaultMessage: '还筐确认数量：' }), totals.returned],
              [$t({ defaultMessage: '报损确认数量：' }), totals.lost],
            ]}
          />
        </Card>
      </Footer>
    </Page>
  );
}

function OrderItem(line: StoredBasketReturn['basketReturnOrderDetails'][number]) {
  const { price, returnQty, lossQty, returnConfirmQty, lossConfirmQty } = line;
  const confirmed = (quantity: number | undefined) =>
    $t({ defaultMessage: '{quantity}个/￥{money}' }, { quantity: quantity || 0, money: depositOf(price, quantity) });
  return (
    <BasketLine
      name={line.containerName}
      aside={$t({ defaultMessage: '￥{price}/个' }, { price })}
      rows={[
        [
          $t({ defaultMessage: '申请还筐/报损' }),
          $t({ defaultMessage: '{returned}个/{lost}个' }, { returned: returnQty || 0, lost: lossQty || 0 }),
        ],
        [$t({ defaultMessage: '还筐确认数量' }), confirmed(returnConfirmQty)],
        [$t({ defaultMessage: '报损确认数量' }), confirmed(lossConfirmQty)],
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/return-basket/detail',
  component: ReturnDetail,
  options: { title: $t({ defaultMessage: '还筐申请明细' }) },
});
