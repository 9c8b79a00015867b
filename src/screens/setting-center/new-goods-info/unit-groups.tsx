import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getUnitGroupList, type UnitGroupRecord } from '#/trade/goods/company/newGoodsInfoService';
import { RecordPicker, WHOLE } from '#/trade/goods/company/RecordPicker';

export interface Params {
  /** The name of the current group. */
  value?: string;
  onChange?: (name: string, group: UnitGroupRecord) => void;
}

function UnitGroups(screen: ScreenProps<Params>) {
  const { value, onChange } = screen.route.params ?? {};
  return (
    <RecordPicker
      {...screen}
      placeholder={$t({ defaultMessage: '输入名称查询' })}
      delay={0}
      limit={WHOLE}
      fetch={({ keywords }) => getUnitGroupList({ key_word: keywords })}
      keyOf={({ name }) => name}
      titleOf={({ name }) => name}
      isChosen={({ name }) => name === value}
      onPick={(group) => onChange?.(group.name, group)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/unit-groups',
  component: UnitGroups,
  options: { title: $t({ defaultMessage: '基本单位分组' }) },
});
