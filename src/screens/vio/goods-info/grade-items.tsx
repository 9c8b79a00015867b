import { ButtonGroup } from '#/components/button/ButtonGroup';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { Footer } from '#/components/page/Footer';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { GradeCard } from '#/screens/vio/goods-info/GradeCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { GoodsDraft, GradeLine } from '#/trade/goods/record/goodsDraft';
import { withGradePrices } from '#/trade/goods/record/gradeLines';

export interface Params {
  item: GoodsDraft;
  editable?: boolean;
  onChange?: (item: GoodsDraft) => void;
  isNewGoods?: boolean;
}

/** The grades of a product. */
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
    <Page>
      <VirtualList
        data={grades}
        keyExtractor={({ itemGradeCode, itemGradeName }) => `${itemGradeCode} ${itemGradeName}`}
        contentContainerStyle={{ gap: whitespace }}
        ListEmptyComponent={<NoData />}
        renderItem={({ item: line, index }) => (
          <SwipeRow actions={actionsOf(line, index)}>
            <GradeCard line={line} hasLevel={!isByRate} onPress={editable ? () => edit(index) : undefined} />
          </SwipeRow>
        )}
      />
      {editable && (
        <Footer>
          <ButtonGroup
            actions={[
              { text: $t({ defaultMessage: '添加' }), type: 'primary', onPress: () => edit() },
              { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: handBack },
            ]}
          />
        </Footer>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/grade-items',
  component: Grades,
  options: { title: $t({ defaultMessage: '分级明细' }) },
});
