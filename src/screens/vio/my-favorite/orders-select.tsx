import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { useSelection } from '#/components/hooks/useSelection';
import { Search } from '#/components/list/Search';
import { Toast } from '#/components/overlay/Toast';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type FocusTemplate, getTemplates, saveItemToTemplate } from '#/trade/goods/search/myFavoriteService';

export interface Params {
  itemNum: number;
  /** The numbers of the templates with the goods, joined by ",". */
  itemFlagNum?: string;
  /** Called after a save. */
  refresh?: () => void;
}

type KnownTemplate = Pick<FocusTemplate, 'itemFlagNum'>;

const numbersIn = (text = ''): number[] => text.split(',').filter(Boolean).map(Number);

/** Chooses the templates of a product. */
function TemplatesOfGoods({ navigation, route }: ScreenProps<Params>) {
  const { itemNum, itemFlagNum, refresh } = route.params ?? {};
  const before = numbersIn(itemFlagNum);
  const chosen = useSelection<KnownTemplate>(
    before.map((number) => ({ itemFlagNum: number })),
    (template) => template.itemFlagNum,
  );
  const now = chosen.items.map((template) => template.itemFlagNum);
  const isChanged = now.length !== before.length || now.some((number) => !before.includes(number));

  const { run: save } = useRequest(saveItemToTemplate, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '操作成功' }), 1);
      closeScreen(navigation, route);
      refresh?.();
    },
  });
  const confirm = () => {
    if (isChanged) void save({ itemNum, itemFlagNums: now });
    else closeScreen(navigation, route);
  };
  return (
    <Search<FocusTemplate>
      preFetch
      limit={10_000}
      delay={300}
      placeholder={$t({ defaultMessage: '请输入名称查询' })}
      extraData={now}
      fetch={({ keywords, page, limit }) => getTemplates(keywords, page, limit)}
      keyExtractor={(template) => String(template.itemFlagNum)}
      renderItem={({ item }) => (
        <ChoiceRow multiple chosen={chosen.has(item)} onPress={() => chosen.press(item)}>
          {item.itemFlagName}
        </ChoiceRow>
      )}
      footer={<ConfirmFooter onPress={confirm} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/my-favorite/orders-select',
  component: TemplatesOfGoods,
  options: { title: $t({ defaultMessage: '我的关注' }) },
});
