import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { GoodsTagRecord } from '#/trade/goods/company/companyGoods';
import { getGoodsTagList } from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  value?: GoodsTagRecord[];
  editable?: boolean;
  onChange: (chosen: GoodsTagRecord[]) => void;
}

const ProductTags = MultiSelect.create<GoodsTagRecord>(() => getGoodsTagList({ page: 1, size: 100_000 }), {
  placeholder: () => $t({ defaultMessage: '输入标签名称搜索' }),
  keyExtractor: ({ id }) => id,
  labelExtractor: ({ tag_name }) => tag_name,
  filter: ({ tag_name }, text) => mentions(text, tag_name),
});

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/product-tags',
  component: ProductTags,
  options: { title: $t({ defaultMessage: '选择商品标签' }) },
});
