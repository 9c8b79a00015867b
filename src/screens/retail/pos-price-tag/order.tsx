import { InputItem } from '#/components/input/InputItem';
import { useDocumentState } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ClearPriceTags, PriceTagList } from '#/trade/till/priceTag/PriceTagList';
import { posPriceTagSlice, priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { usePriceTagSubmit } from '#/trade/till/priceTag/priceTagKind';
import { mayUseTags } from '#/trade/till/priceTag/priceTagRequest';

function Memo() {
  const memo = useDocumentState(priceTagDraft, (draft) => draft.memo);
  return (
    <InputItem
      title={$t({ defaultMessage: '单据备注' })}
      placeholder={$t({ defaultMessage: '输入单据备注' })}
      maxLength={125}
      value={memo}
      onChangeText={(typed) => priceTagDraft.dispatch(posPriceTagSlice.actions.setMemo(typed))}
    />
  );
}

/** Shows the whole request for price tags. */
function PriceTagOrder() {
  const submit = usePriceTagSubmit({ leave: () => navigate('retail/pos-price-tag/orders') });
  return (
    <PriceTagList
      head={<Memo />}
      renderCopies={({ itemAmount }) => `x${itemAmount}`}
      mayEdit={mayUseTags('价签申请单-编辑')}
      onSubmit={() => void submit()}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-tag/order',
  component: PriceTagOrder,
  options: { title: $t({ defaultMessage: '申请清单' }), headerRight: () => <ClearPriceTags /> },
});
