import { MultiSelect } from '#/components/picker/MultiSelect';
import { type Brand, getBrands } from '#/services/goods/goodsService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

const SelectBrands = MultiSelect.create<Brand>(() => getBrands(), {
  keyExtractor: ({ posItemBrandCode }) => posItemBrandCode,
  labelExtractor: ({ posItemBrandName }) => posItemBrandName,
  filter: ({ posItemBrandName, posItemBrandPinYin }, text) => mentions(text, posItemBrandName, posItemBrandPinYin),
});

export const StackScreen = defineScreen({
  name: 'common/select-brands',
  component: SelectBrands,
  options: { title: $t({ defaultMessage: '选择品牌' }) },
});
