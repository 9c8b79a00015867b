import dayjs from 'dayjs';
import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { type FormGroup, picked } from '#/components/form/formRows';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { draftOf } from '#/documents/documentStore';
import { isSameRecord } from '#/services/documents/changes';
import { serverNow } from '#/services/http/serverClock';
import type { MallOption } from '#/services/mall/mall';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { pickMallStores } from '#/trade/mall/pickMallStores';
import { effectText, typeText } from '#/trade/mall/priceOrder/PriceOrderLine';
import { forOtherShops, type MallPriceOrder, mayShelve, ownKinds } from '#/trade/mall/priceOrder/priceOrder';

const optionOf = (textOf: (value: string) => string) => (value: string) => ({ value, label: textOf(value) });

const rows = ({ type, effective_type, branches, scopes }: MallPriceOrder): FormGroup<MallPriceOrder>[] => [
  {
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '调价类型' }),
        field: 'type',
        options: ['ON_SALE', ...(mayShelve() ? ['OFF_SALE'] : [])].map(optionOf(typeText)),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '生效类型' }),
        field: 'effective_type',
        options: ['IMMEDIATE', 'DELAY'].map(optionOf(effectText)),
      },
      {
        type: 'date',
        mode: 'datetime',
        title: $t({ defaultMessage: '生效时间' }),
        field: 'effective_time',
        visible: effective_type === 'DELAY',
        minDate: dayjs(serverNow()).format('YYYY-MM-DD HH:mm'),
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '应用门店' }),
        required: true,
        text: branches.map(({ label }) => label).join(','),
        open: () =>
          picked(pickMallStores(branches, { enable: true }), (_, chosen) => ({
            branches: chosen.map(({ value, label }) => ({ value, label })),
          })),
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '备注' }),
        placeholder: $t({ defaultMessage: '输入备注' }),
        field: 'memo',
        maxLength: 50,
      },
    ],
  },
  {
    title: $t({ defaultMessage: '调整内容（未选择的内容保持不变）' }),
    rows: ownKinds().map(({ scope, title }) => ({
      type: 'switch',
      title: scope === 'IS_SALE' ? $t({ defaultMessage: '上架并设置数量' }) : title,
      visible: type === 'ON_SALE',
      value: scopes.includes(scope),
      follow: (order, isOn) => ({
        scopes: isOn ? [...order.scopes, scope] : order.scopes.filter((each) => each !== scope),
      }),
    })),
  },
];

const idsOf = (branches: readonly MallOption[]): string =>
  branches
    .map(({ value }) => value)
    .sort()
    .join();

/** Edits the shops, the time and the kinds of changes of a price order. */
function PriceOrderSettings() {
  const draft = draftOf(zorvaneProductPriceSlice);
  const [kept, setKept] = useState<MallPriceOrder>(draft.get().order);
  const [order, setOrder] = useState(kept);
  useKeepChanges(!isSameRecord(order, kept));
  const goOn = () => {
    // The order may have got lines since the screen was opened.
    const { branches, details, attempt } = draft.get().order;
    const hasOtherShops = idsOf(branches) !== idsOf(order.branches);
    draft.dispatch(
      zorvaneProductPriceSlice.actions.setOrder({
        ...order,
        attempt,
        details: hasOtherShops ? details.map(forOtherShops) : details,
      }),
    );
    setKept(order);
    navigate('zorvane/zorvane-product-price/goods');
  };
  const isReady = order.branches.length > 0 && (order.type === 'OFF_SALE' || order.scopes.length > 0);
  return (
    <FormPage draft={order} onChange={setOrder} groups={rows(order)}>
      <ConfirmFooter disabled={!isReady} onPress={goOn}>
        {$t({ defaultMessage: '选择商品' })}
      </ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/create',
  component: PriceOrderSettings,
  options: { title: $t({ defaultMessage: '选择门店' }) },
});
