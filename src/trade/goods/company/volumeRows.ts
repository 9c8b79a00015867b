import type { FormGroup } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { ProductEditorValues, ProductVolume } from '#/trade/goods/company/companyGoods';

/** Returns the rows for the size and weight of the goods. */
export function volumeRows({ pos_item_area_dto: volume = {} }: ProductEditorValues): FormGroup<ProductEditorValues> {
  const titles: [title: string, field: keyof ProductVolume][] = [
    [$t({ defaultMessage: '长' }), 'pos_item_area_length'],
    [$t({ defaultMessage: '宽' }), 'pos_item_area_width'],
    [$t({ defaultMessage: '高' }), 'pos_item_area_high'],
    [$t({ defaultMessage: '体积' }), 'pos_item_area_size'],
    [$t({ defaultMessage: '皮重' }), 'pos_item_area_tare'],
    [$t({ defaultMessage: '重量' }), 'pos_item_area_weight'],
  ];
  return {
    title: $t({ defaultMessage: '体积与重量' }),
    rows: titles.map(([title, field]) => ({
      type: 'number',
      title,
      value: volume[field],
      follow: (held, measure) => ({ pos_item_area_dto: { ...held.pos_item_area_dto, [field]: measure } }),
    })),
  };
}
