import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm } from '#/components/overlay/ask';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { pickKitMember } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { whitespace } from '#/components/theme/themeTokens';
import { KitMemberCard } from '#/screens/vio/goods-info/KitMemberCard';
import type { KitMember } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AddFooter } from '#/trade/goods/AddFooter';
import { withAmount, withMember } from '#/trade/goods/record/kitMembers';

export interface Params {
  value?: KitMember[];
  onChange?: (members: KitMember[]) => void;
  editable?: boolean;
  /** The type and the number of the kit. New goods have no number yet. */
  itemType?: number;
  itemNum?: number;
  title?: string;
}

/** Edits the goods of a kit. */
function Kit({ navigation, route }: ScreenProps<Params>) {
  const { value = [], onChange, editable = false, itemType, itemNum } = route.params ?? {};
  const [members, setMembers, handBack] = useWorkingCopy(navigation, { value, onChange });
  const add = usePicker(pickKitMember, (goods) => setMembers((held) => withMember(held, goods, itemNum)));

  const clear = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否清空商品列表?' }))) setMembers([]);
  };
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '清空' }), disabled: !editable, onPress: () => void clear() },
  ]);

  const setAmount = (member: KitMember, amount: number) => setMembers((held) => withAmount(held, member, amount));
  const change = (member: KitMember, changes: Partial<KitMember>) =>
    setMembers((held) => held.map((each) => (each === member ? { ...each, ...changes } : each)));
  return (
    <Page>
      <VirtualList
        // Members whose goods were deleted stay in the kit, but aren't shown.
        data={members.filter(({ posItem }) => posItem)}
        keyExtractor={({ kitItemNum }) => String(kitItemNum)}
        contentContainerStyle={{ gap: whitespace }}
        ListEmptyComponent={<NoData />}
        renderItem={({ item: member }) => (
          <SwipeRow onRemove={editable ? () => setAmount(member, 0) : undefined}>
            <KitMemberCard
              member={member}
              kitType={itemType}
              onAmount={editable ? (amount) => setAmount(member, amount) : undefined}
              onChange={editable ? (changes) => change(member, changes) : undefined}
            />
          </SwipeRow>
        )}
      />
      {editable && (
        <AddFooter onAdd={() => void add({ itemType })} onConfirm={handBack}>
          {$t({ defaultMessage: '添加商品' })}
        </AddFooter>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/kits',
  component: Kit,
  options: ({ route }) => ({ title: route.params?.title ?? $t({ defaultMessage: '组合明细' }) }),
});
