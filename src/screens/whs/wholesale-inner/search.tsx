import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { useDocument } from '#/documents/openDocument';
import { ClaimGoodsCard } from '#/screens/whs/wholesale-inner/ClaimGoodsCard';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { claimScope, searchClaimGoods } from '#/trade/wholesale/claim/claimGoods';

function ClaimGoodsSearch() {
  const claim = useDocument(claimSlice);
  return (
    <GoodsSearch
      searchItems={searchClaimGoods}
      query={claimScope(claim.get().order)}
      renderItem={(goods) => <ClaimGoodsCard claim={claim} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-inner/search',
  component: ClaimGoodsSearch,
  options: { title: $t({ defaultMessage: '售后申请' }), headerRight: () => <CameraScanner /> },
});
