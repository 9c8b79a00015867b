import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { EDIT_BRANDS } from '#/trade/goods/company/baseRights';
import type { BrandRecord } from '#/trade/goods/company/companyGoods';
import { getProductBrandAllList } from '#/trade/goods/company/newGoodsInfoService';
import { RecordPicker, WHOLE } from '#/trade/goods/company/RecordPicker';

export interface Params {
  value?: BrandRecord;
  onChange?: (brand: BrandRecord) => void;
}

function Brands(screen: ScreenProps<Params>) {
  const { value, onChange } = screen.route.params ?? {};
  return (
    <RecordPicker
      {...screen}
      form={{ route: 'setting-center/new-goods-info/new-brand', right: EDIT_BRANDS }}
      placeholder={$t({ defaultMessage: '输入名称、代码查询' })}
      delay={0}
      limit={WHOLE}
      fetch={({ keywords }) => getProductBrandAllList({ keyword: keywords })}
      keyOf={({ id }) => id}
      titleOf={({ brand_code, brand_name }) => joined(' | ', brand_code, brand_name)}
      isChosen={({ brand_code }) => brand_code === value?.brand_code}
      onPick={onChange}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/brands',
  component: Brands,
  options: {
    title: $t({ defaultMessage: '商品品牌' }),
  },
});
