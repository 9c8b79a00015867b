import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { GradeCard } from '#/screens/vio/goods-info/GradeCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { PartList } from '#/trade/goods/PartList';
import type { GoodsDraft, GradeLine } from '#/trade/goods/record/goodsDraft';
import { withGradePrices } from '#/trade/goods/record/gradeLines';

export interface Params {
  item: GoodsDraft;
  editable?: boolean;
  onChange?: (item: GoodsDraft) => void;
  isNewGoods?: boolean;
}

/** Shows the grades of a product. */
function Grades({ navigation, route }: ScreenProps<Params>) {
  const { item, editable = false, onChange, isNewGoods } = route.params;
  const isByRate = useSession(({ user }) => isSupermarket(user));
  const [grades, setGrades, handBack] = useWorkingCopy<GradeLine[]>(navigation, {
    value: item.posItemGrades ?? [],
    onChange: (posItemGrades) => onChange?.(withGradePrices({ ...item, posItemGrades }, isByRate)),
  });

  const edit = (index?: number) =>
    navigation.navigate('vio/goods-info/grade-item-edit', {
      item,
      value: grades,
      index,
      isNewGoods,
      onChange: setGrades,
    });
  const actionsOf = (line: GradeLine, index: number) =>
    editable && !line.itemGradeDefault && !(isByRate && index === 0)
      ? [
          {
            text: $t({ defaultMessage: '删除' }),
            onPress: () => setGrades((held) => held.filter((other) => other !== line)),
          },
        ]
      : [];

  return (
    <PartList
      lines={grades}
      keyOf={({ itemGradeCode, itemGradeName }) => `${itemGradeCode} ${itemGradeName}`}
      draw={(line, index) => (
        <GradeCard line={line} hasLevel={!isByRate} onPress={editable ? () => edit(index) : undefined} />
      )}
      actionsOf={actionsOf}
      editable={editable}
      onAdd={() => edit()}
      onConfirm={handBack}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/grade-items',
  component: Grades,
  options: { title: $t({ defaultMessage: '分级明细' }) },
});
