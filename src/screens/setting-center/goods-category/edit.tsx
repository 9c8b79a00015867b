import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { type FormRow, picked } from '#/components/form/formRows';
import { useEdited } from '#/components/form/useEdited';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { pickFrom } from '#/components/picker/pickFrom';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { RouteName } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { trimmed } from '#/services/text/trimmed';
import { type CategoryDraft, categoryDraftProblem, saveCategoryDraft } from '#/trade/goods/company/categoryDraft';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import { plainCodeOf, useShortCode } from '#/trade/goods/company/useShortCode';

export interface Params {
  category: CategoryDraft;
  /** The screen that receives the category. Without one a result page is shown. */
  backPatch?: RouteName;
}

const pickUpper = async ({ parent_category: value, id: edited }: CategoryDraft) =>
  (await pickFrom<[ProductCategory]>('setting-center/goods-category/categories', { value, edited }))?.[0];

function CategoryEditor({ navigation, route }: ScreenProps<Params>) {
  const { category, backPatch } = route.params;
  const [draft, setDraft, letGo] = useEdited(category);
  const setting = useSession((state) => state.setting);
  const shortCode = useShortCode(
    draft.category_name,
    draft.pinyin,
    (pinyin) => setDraft((held) => ({ ...held, pinyin: pinyin.slice(0, 50) })),
    plainCodeOf,
  );

  const { run: save } = useRequest((finished: CategoryDraft) => saveCategoryDraft(category, finished), {
    onSuccess: () => {
      letGo();
      if (backPatch) return closeScreen(navigation, route);
      navigation.navigate('setting-center/goods-category/result', {
        type: 'success',
        title: draft.id ? $t({ defaultMessage: '商品分类更新成功' }) : $t({ defaultMessage: '商品分类新增成功' }),
      });
    },
  });
  const ask = async (finished: CategoryDraft) => {
    const problem = categoryDraftProblem(finished);
    if (problem) return Modal.error(problem);
    const question = $t({ defaultMessage: '是否确认保存修改？' });
    if (await confirm(question, { ok: $t({ defaultMessage: '确认' }) })) void save(finished);
  };
  /** A save waits for the short code, which may still be loading after the name was typed. */
  const { run: submit } = useRequest(shortCode, {
    onSuccess: (pinyin) => {
      const finished = trimmed({ ...draft, pinyin: pinyin.slice(0, 50) });
      setDraft(finished);
      void ask(finished);
    },
  });

  const rows: FormRow<CategoryDraft>[] = [
    {
      type: 'choice',
      title: $t({ defaultMessage: '上级类别' }),
      text: draft.parent_category?.category_name,
      open: () => picked(pickUpper(draft), (_, parent_category) => ({ parent_category })),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '类别代码' }),
      field: 'category_code',
      required: true,
      locked: !!draft.id,
      placeholder: $t({ defaultMessage: '输入类别代码' }),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '类别名称' }),
      field: 'category_name',
      required: true,
      placeholder: $t({ defaultMessage: '输入类别名称' }),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '速记码' }),
      field: 'pinyin',
      required: true,
      maxLength: 50,
      placeholder: $t({ defaultMessage: '输入速记码' }),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '收货单允许超量收货' }),
      field: 'enable_exceed_amount',
      visible: setting.purchaseReceiveNotReceiveMore,
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '收货单/采购订单允许超价收货' }),
      field: 'enable_exceed_price',
      visible: setting.enableLowReceivePrice,
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '前台销售不显示' }),
      field: 'front_sale_unshow',
      help: $t({ defaultMessage: '仅控制不显示，不限制销售' }),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '门店要货允许超过中心库存量' }),
      field: 'request_over_center_inventory_qty',
      visible: setting.requestNotOverCenterStock,
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '批发客户订货允许超过中心库存量' }),
      field: 'client_over_center_inventory_qty',
      visible: !setting.centerInvenoryIgnore,
      help: $t({
        defaultMessage: '此参数仅作用于Tamblo零售app-企业用户-批发订货、Tamblo零售app-批发客户-批发订货、批发小程序',
      }),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '前台销售该类别不显示，商品显示在父类下' }),
      field: 'pos_sale_no_show_by_parent',
    },
  ];

  return (
    <FormPage draft={draft} onChange={setDraft} groups={[{ rows }]}>
      <ConfirmFooter onPress={() => void submit()} />
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/goods-category/edit',
  component: CategoryEditor,
  options: ({ route }) => ({
    title: route.params.category.id ? $t({ defaultMessage: '编辑商品分类' }) : $t({ defaultMessage: '新增商品分类' }),
  }),
});
