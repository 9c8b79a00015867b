import { useState } from 'react';
import { NewRecord } from '#/components/form/NewRecord';
import { shownRow } from '#/components/form/shownRow';
import { useOffer, useWaitToast } from '#/components/picker/useOffer';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { codeAfter } from '#/trade/goods/company/codeAfter';
import { brandAdd, getBrandMaxCode } from '#/trade/goods/company/newGoodsInfoService';
import { plainCodeOf, useShortCode } from '#/trade/goods/company/useShortCode';

function NewBrand(screen: ScreenProps) {
  const { data: largest, isLoading } = useOffer(getBrandMaxCode);
  useWaitToast(isLoading);
  const brand_code = codeAfter(largest);
  const [draft, setDraft] = useState({ brand_name: '', brand_pinyin: '' });
  const shortCode = useShortCode(
    draft.brand_name,
    draft.brand_pinyin,
    (brand_pinyin) => setDraft((held) => ({ ...held, brand_pinyin })),
    plainCodeOf,
  );
  return (
    <NewRecord
      {...screen}
      draft={draft}
      setDraft={setDraft}
      isComplete={!!draft.brand_name.trim()}
      save={async () => {
        // The save waits for the short code, which may still be loading.
        await brandAdd({ brand_code, ...draft, brand_pinyin: await shortCode() });
      }}
      rows={[
        shownRow($t({ defaultMessage: '商品品牌代码' }), brand_code),
        {
          type: 'text',
          title: $t({ defaultMessage: '品牌名称' }),
          field: 'brand_name',
          required: true,
          autoFocus: true,
          selectsOnFocus: true,
          placeholder: $t({ defaultMessage: '输入品牌名称' }),
        },
        {
          type: 'text',
          title: $t({ defaultMessage: '品牌速记码' }),
          field: 'brand_pinyin',
          selectsOnFocus: true,
          placeholder: $t({ defaultMessage: '输入品牌速记码' }),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/new-goods-info/new-brand',
  component: NewBrand,
  options: { title: $t({ defaultMessage: '新增商品品牌' }) },
});
