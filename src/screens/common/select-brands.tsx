import { MultiSelect } from '#/components/MultiSelect';
import { type Brand, getBrands } from '#/services/commonService/goods';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

const SelectBrands = MultiSelect.create<Brand>(() => getBrands(), {
  keyExtractor: ({ posItemBrandCode }) => posItemBrandCode,
  labelExtractor: ({ posItemBrandName }) => posItemBrandName,
  filter: ({ posItemBrandName, posItemBrandPinYin }, text) =>
    posItemBrandName.includes(text) || !!posItemBrandPinYin?.includes(text),
});

export const StackScreen = defineScreen({
  name: 'common/select-brands',
  component: SelectBrands,
  options: { title: $t({ defaultMessage: '选择品牌' }) },
});
