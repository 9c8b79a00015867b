import { useState } from 'react';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { createDocument, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BasketEntry } from '#/trade/warehouse/basketReturn/BasketEntry';
import { basketReturnSlice, hasCounts, type ReturnDraft } from '#/trade/warehouse/basketReturn/basketReturn';
import { basketReturnKind } from '#/trade/warehouse/basketReturn/basketReturnKind';
import { findOwnBaskets } from '#/trade/warehouse/basketReturn/storeBaskets';

const isUnsaved = (draft: ReturnDraft): boolean => hasCounts(draft) && !draft.basketReturnOrderFid;

/** Records baskets that a store returns directly to the user's centre. */
function BranchReturn({ navigation }: ScreenProps) {
  const [basketReturn] = useState(() => createDocument(basketReturnSlice, 'new', basketReturnSlice.initialState));
  const submit = useDocumentSubmit(basketReturnKind, basketReturn, () =>
    navigate('wms/return-basket/result', { type: 'success', title: $t({ defaultMessage: '操作成功' }) }),
  );
  useKeepChanges(useDocumentState(basketReturn, isUnsaved), () => isUnsaved(basketReturn.get()));
  return (
    <BasketEntry
      navigation={navigation}
      basketReturn={basketReturn}
      find={findOwnBaskets}
      onSubmit={() => void submit({ audit: true })}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/direct-receipt/add',
  component: BranchReturn,
  options: { title: $t({ defaultMessage: '新增' }) },
});
