import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { useDocument } from '#/documents/openDocument';
import { ClaimGoodsCard } from '#/screens/whs/wholesale-inner/ClaimGoodsCard';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { CLAIM_PRICE, useClaimOrder } from '#/trade/wholesale/claim/claim';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import {
  claimMenu,
  claimScope,
  findClaimGoods,
  openClaimGoods,
  scanClaimGoods,
} from '#/trade/wholesale/claim/claimGoods';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';

/** Shows the goods that a client may return: by category, by search and by scan. */
function ClaimGoods({ navigation }: ScreenProps) {
  const claim = useDocument(claimSlice);
  const order = useClaimOrder(claim);
  const { data: menu = [] } = useLoad(claimMenu, [], { onError: tellFailure });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '搜索' }), icon: 'search', onPress: () => navigate('whs/wholesale-inner/search') },
  ]);
  return (
    <GoodsEntry
      takesFirst
      categories={menu}
      query={claimScope(order)}
      getItems={findClaimGoods}
      getItemByScan={(code) => scanClaimGoods(code, order)}
      lines={order.whsInnerOrderDetails}
      renderItem={(goods) => <ClaimGoodsCard claim={claim} goods={goods} />}
      onScan={(goods) => openClaimGoods(claim, goods)}
      hearsFor={['whs/wholesale-inner/search', 'whs/wholesale-inner/edit', 'whs/wholesale-inner/create']}
      footer={
        <WholesaleFooter
          lines={order.whsInnerOrderDetails}
          priceRight={CLAIM_PRICE}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('whs/wholesale-inner/create'),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-inner/goods',
  component: ClaimGoods,
  options: { title: $t({ defaultMessage: '售后申请' }) },
});
