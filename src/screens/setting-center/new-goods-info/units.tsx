import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { EDIT_UNITS } from '#/trade/goods/company/baseRights';
import { getAllUnitList, type UnitRecord } from '#/trade/goods/company/newGoodsInfoService';
import { convertTypes } from '#/trade/goods/company/productKinds';
import { RecordPicker, WHOLE } from '#/trade/goods/company/RecordPicker';

export interface Params {
  /** The name of the current unit. */
  value?: string;
  /** Offers units with a fixed rate, otherwise those with a floating one. */
  immutableRate?: boolean;
  unitGroupName?: string;
  onChange?: (name: string, rate: number) => void;
}

function Units(screen: ScreenProps<Params>) {
  const { value, immutableRate, unitGroupName, onChange } = screen.route.params ?? {};
  const wanted = immutableRate ? 'FIXED' : 'FLOATING';
  const find = async (key_word: string) => {
    const units = await getAllUnitList({ key_word, unit_group_name: unitGroupName });
    return units.filter(({ convert_type }) => convert_type === wanted);
  };
  return (
    <RecordPicker<UnitRecord>
      {...screen}
      form={{ route: 'setting-center/new-goods-info/new-unit', right: EDIT_UNITS }}
      placeholder={$t({ defaultMessage: '输入单位名称、代码查询' })}
      delay={0}
      limit={WHOLE}
      fetch={({ keywords }) => find(keywords)}
      keyOf={({ id }) => id}
      titleOf={({ unit_code, unit_name }) => joined(' | ', unit_code, unit_name)}
      noteOf={({ convert_type, convert_rate: rate }) =>
        $t({ defaultMessage: '类型：{type}  换算率：{rate}' }, { type: convertTypes()[convert_type], rate })
      }
      isChosen={({ unit_name }) => unit_name === value}
      onPick={({ unit_name, convert_rate }) => onChange?.(unit_name, convert_rate)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/units',
  component: Units,
  options: {
    title: $t({ defaultMessage: '选择单位' }),
  },
});
