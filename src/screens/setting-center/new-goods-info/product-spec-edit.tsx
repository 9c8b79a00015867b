import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { useEdited } from '#/components/form/useEdited';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { specGroups } from '#/screens/setting-center/new-goods-info/specGroups';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { trimmed } from '#/services/text/trimmed';
import type { GeneratedCodes, ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { newSpecCodes } from '#/trade/goods/company/mainSpec';
import { getProductPropertyByBarCode } from '#/trade/goods/company/newGoodsInfoService';
import { productLineOf } from '#/trade/goods/company/productKinds';
import { specProblem } from '#/trade/goods/company/specChecks';
import { plainSpec, withRegularPrice } from '#/trade/goods/company/specPrices';
import { priceIn } from '#/trade/goods/company/useBarcodeLookup';
import { useShortCode } from '#/trade/goods/company/useShortCode';
import { isRegistered } from '#/trade/goods/standardGoods';
import { useRegisterData } from '#/trade/goods/useRegisterData';

export interface Params {
  /** Absent for a new spec. */
  value?: ItemSpec;
  /** Its place among `specItems`. */
  index?: number;
  /** All specs of the goods. */
  specItems: ItemSpec[];
  item: ProductEditorValues;
  autoCode?: GeneratedCodes;
  editable?: boolean;
  itemApplication?: boolean;
  isNewGoods?: boolean;
  onChange?: (spec: ItemSpec) => void;
}

/** Returns a new spec with unused codes. */
const newSpec = ({ specItems, item, ...source }: Params): ItemSpec => ({
  ...plainSpec(),
  scene_list: [],
  ...newSpecCodes(specItems, item, source),
});

function SpecEditor({ navigation, route }: ScreenProps<Params>) {
  const { value, index, specItems, item, editable = true, itemApplication, onChange } = route.params;
  const session = useAppInfo(({ user, preferences }) => ({ user, preferences }));
  const [spec, setSpec, letGo] = useEdited(() => value ?? newSpec(route.params));
  const others = specItems.filter((_, at) => at !== index);

  const shortCode = useShortCode(spec.spec_name, spec.spec_pinyin, (spec_pinyin) =>
    setSpec((held) => ({ ...held, spec_pinyin })),
  );
  const fillIn = useRegisterData(spec, setSpec, {
    read: ({ spec_name, item_grade_regular_price }) => ({ spec_name, item_grade_regular_price }),
    follow: { item_grade_regular_price: (held, price) => withRegularPrice(held, item, price) },
  });
  const { run: lookUp } = useRequest(
    async (code: string) => ({ code, found: await getProductPropertyByBarCode(code) }),
    {
      onSuccess: ({ code, found }) => {
        // Another barcode may have been scanned since.
        if (spec.spec_num || spec.bar_code !== code) return;
        fillIn({ spec_name: found?.goods_name, item_grade_regular_price: found && priceIn(found) });
      },
    },
  );

  /** The save waits for the short code, which may still be loading. */
  const { run: submit } = useRequest(shortCode, {
    onSuccess: (spec_pinyin) => void ask(trimmed({ ...spec, spec_pinyin })),
  });
  const ask = async (finished: ItemSpec) => {
    const problem = specProblem(finished, others, { itemApplication });
    if (problem) return Modal.error(problem);
    const { bar_code: barCode } = finished;
    const question = $t({ defaultMessage: '与规格明细中条码{barCode}重复，是否继续' }, { barCode: barCode ?? '' });
    if (barCode && others.some(({ bar_code }) => bar_code === barCode) && !(await confirm(question))) return;
    const title = $t({ defaultMessage: '保存明细' });
    if (!(await confirm($t({ defaultMessage: '请确认是否保存明细?' }), { title }))) return;
    letGo();
    closeScreen(navigation, route);
    onChange?.(finished);
  };

  return (
    <FormPage
      draft={spec}
      onChange={setSpec}
      readOnly={!editable}
      groups={specGroups(spec, {
        item,
        line: productLineOf(session.user),
        preferences: session.preferences,
        itemApplication,
        onBarcode: (code) => void (isRegistered(code) && lookUp(code)),
      })}
    >
      {editable && <ConfirmFooter onPress={() => void submit()} />}
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/product-spec-edit',
  component: SpecEditor,
  options: ({ route }) => ({
    title: route.params.value ? $t({ defaultMessage: '编辑规格' }) : $t({ defaultMessage: '新增规格' }),
  }),
});
