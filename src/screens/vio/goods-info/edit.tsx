import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { Toast } from '#/components/overlay/Toast';
import { useSaveGoods } from '#/screens/vio/goods-info/useSaveGoods';
import { isSameRecord, reopened } from '#/services/documents/changes';
import type { KitParent, PosItemParam } from '#/services/goods/goodsInfo';
import { pick } from '#/services/http/pick';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { GoodsForm, needsDealings } from '#/trade/goods/record/GoodsForm';
import {
  type GoodsDraft,
  type GoodsOpened,
  goodsDraftOf,
  grossBaseOf,
  isNew,
  OWN_FIELDS,
} from '#/trade/goods/record/goodsDraft';
import { archiveRules } from '#/trade/goods/record/goodsRules';
import { withDefaultGrade } from '#/trade/goods/record/gradeLines';
import { MANAGEMENT_STYLES } from '#/trade/goods/record/identityRows';
import { proposeCodes, untouched } from '#/trade/goods/record/proposeCodes';
import { goodsParts } from '#/trade/goods/record/saveRecord';

export interface Params {
  /** The record of the product. Without a number it becomes a new one. */
  item: GoodsOpened;
  itemExtends?: PosItemParam[];
  /** The combined goods that contain this product. */
  kitItems?: KitParent[];
}

/** Edits the master record of a product. */
function GoodsEditor({ navigation, route }: ScreenProps<Params>) {
  const { item, itemExtends = [] } = route.params ?? {};
  const session = useAppInfo(({ user, setting, unionUser }) => ({ user, setting, unionUser }));
  const { user, setting } = session;
  const base = grossBaseOf(setting);
  const [opened, setOpened] = useState(() => {
    const begun = goodsDraftOf(item ?? {}, itemExtends, base);
    return needsDealings(session, begun) ? { ...begun, managementStyleType: MANAGEMENT_STYLES[0] } : begun;
  });
  const [draft, setDraft] = useState(opened);
  const letGo = useKeepChanges(!isSameRecord(draft, opened));

  const { save, saveModel } = useSaveGoods(draft, {
    opened,
    onSaved: ({ failed, now }) => {
      const warning = failed.length ? $t({ defaultMessage: '部分图片操作失败，请稍后再试' }) : undefined;
      if (isNew(draft)) {
        letGo();
        const title = $t({ defaultMessage: '操作成功' });
        navigation.replace('vio/goods-info/result', { type: 'success', title, message: warning });
        return;
      }
      const saved = failed.length
        ? { ...draft, images: draft.images.filter((image) => !failed.some(({ url }) => url === image.url)) }
        : draft;
      setOpened(now ?? saved);
      setDraft((held) => reopened({ opened: saved, held, now: now ?? saved }, goodsParts));
      if (warning) Toast.fail(warning, 2);
      else Toast.success($t({ defaultMessage: '操作成功' }), 3);
    },
    onModel: () => {
      setOpened((before) => ({ ...draft, ...pick(before, OWN_FIELDS) }));
      Toast.success($t({ defaultMessage: '操作成功' }), 3);
    },
  });
  useHeaderActions(
    navigation,
    isNew(opened) ? [{ title: $t({ defaultMessage: '保存模板' }), onPress: saveModel }] : undefined,
  );

  const { run: numberNewGoods } = useRequest(
    async (category: string, before: GoodsDraft) => ({
      before,
      codes: isNew(before) ? await proposeCodes(category, before.itemCode, setting) : {},
    }),
    {
      toast: false,
      throttleInterval: 0,
      onSuccess: ({ before, codes }) =>
        setDraft((held) => {
          const numbered = { ...held, ...untouched(codes, before, held) };
          return isSupermarket(user) ? withDefaultGrade(numbered) : numbered;
        }),
    },
  );

  const readOnly = !may('商品档案编辑');
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsForm
          draft={draft}
          onChange={setDraft}
          readOnly={readOnly}
          rules={archiveRules(base, user.branchProduct)}
          session={session}
          savedCostMode={isNew(opened) ? undefined : opened.itemCostMode}
          onCategory={(category) => void numberNewGoods(category, draft)}
        />
      </ScrollView>
      {!readOnly && <ConfirmFooter disabled={!draft.itemName} onPress={save} />}
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/edit',
  component: GoodsEditor,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
