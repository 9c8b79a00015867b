import { useHeaderActions } from '#/components/header/useHeaderActions';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { getTaxCodeList, type TaxCodeRecord } from '#/trade/goods/company/newGoodsInfoService';
import { RecordPicker } from '#/trade/goods/company/RecordPicker';

type Code = Pick<TaxCodeRecord, 'tax_code'>;

export interface Params {
  value?: Code;
  editable?: boolean;
  /** Whether the code is optional. */
  clearable?: boolean;
  /** Receives an empty code when the user has cleared it. */
  onChange?: (code: Code & Partial<TaxCodeRecord>) => void;
}

function TaxCodes(screen: ScreenProps<Params>) {
  const { navigation, route } = screen;
  const { value, editable, clearable, onChange } = route.params ?? {};
  const clear = () => {
    onChange?.({ tax_code: '' });
    closeScreen(navigation, route);
  };
  useHeaderActions(
    navigation,
    clearable && value ? [{ title: $t({ defaultMessage: '清除' }), onPress: clear }] : undefined,
  );
  return (
    <RecordPicker<TaxCodeRecord>
      {...screen}
      placeholder={$t({ defaultMessage: '输入税收编码、分类查询' })}
      delay={300}
      editable={editable}
      fetch={async ({ page, limit, keywords }) =>
        (await getTaxCodeList({ page, size: limit, keyword: keywords }))?.content ?? []
      }
      keyOf={({ id }) => id}
      titleOf={({ tax_code, tax_category }) => joined(' | ', tax_code, tax_category)}
      noteOf={({ in_tax, out_tax }) =>
        $t(
          { defaultMessage: '进项税率%：{input}  销项税率%：{output}' },
          { input: in_tax ?? '', output: out_tax ?? '' },
        )
      }
      isChosen={({ tax_code }) => tax_code === value?.tax_code}
      onPick={onChange}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/tax-codes',
  component: TaxCodes,
  options: { title: $t({ defaultMessage: '税收编码' }) },
});
