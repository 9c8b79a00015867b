import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { useEdited } from '#/components/form/useEdited';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { Lock } from '#/components/session/Lock';
import { APPLY_AUDIT, useGoodsApplication } from '#/screens/vio/apply-goods/useApplication';
import type { GalleryImage } from '#/services/documents/images';
import { checkBarcode } from '#/services/goods/goodsInfoService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  APPLICATION_LOCK,
  draftOfApplication,
  type GoodsApplicationDraft,
  type NewGoodsApplication,
  openDealings,
  withLength,
} from '#/trade/goods/application/application';
import { GoodsForm } from '#/trade/goods/record/GoodsForm';
import { grossBaseOf } from '#/trade/goods/record/goodsDraft';
import { applicationRules } from '#/trade/goods/record/goodsRules';
import { objectionOf } from '#/trade/goods/takenBarcode';

export interface Params {
  order: NewGoodsApplication;
  /** Only set for a saved application. */
  images?: GalleryImage[];
}

/** Returns the rows for the shelf space of one product, calculated from its lengths. */
function areaRows({ posItemArea = {} }: GoodsApplicationDraft): FormGroup<GoodsApplicationDraft> {
  const length = (side: 'Length' | 'Width' | 'High', title: string): FormRow<GoodsApplicationDraft> => ({
    type: 'number',
    title,
    value: posItemArea[`posItemArea${side}`],
    follow: (draft, typed) => withLength(draft, side, typed),
  });
  const title = $t({ defaultMessage: '体积' });
  return {
    title,
    rows: [
      length('Length', $t({ defaultMessage: '长' })),
      length('Width', $t({ defaultMessage: '宽' })),
      length('High', $t({ defaultMessage: '高' })),
      { type: 'number', title, value: posItemArea.posItemAreaSize, locked: true, follow: () => ({}) },
    ],
  };
}

/** Edits a shop's application for new goods. */
function ApplicationEditor({ route }: ScreenProps<Params>) {
  const { order, images = [] } = route.params;
  const session = useAppInfo(({ user, setting, unionUser }) => ({ user, setting, unionUser }));
  const { user, setting } = session;
  const base = grossBaseOf(setting);
  const [opened] = useState(() => draftOfApplication(order, images, base));
  const [draft, setDraft, letGo] = useEdited(opened);
  /** The barcode of the form, if other goods have it. */
  const [takenBarcode, setTakenBarcode] = useState<string>();
  const { submit, reject } = useGoodsApplication(order, { draft, change: setDraft, onSaved: letGo });

  const { run: lookAtBarcode } = useRequest(
    async (itemBarcode: string) =>
      itemBarcode && (await objectionOf(checkBarcode({ itemBarcode }), true)) ? itemBarcode : undefined,
    // The save checks it again.
    { toast: false, throttleInterval: 0, onSuccess: setTakenBarcode, onError: console.warn },
  );
  const { applyPositemFid } = order;
  const mayAudit = may(APPLY_AUDIT);
  return (
    <Form>
      {applyPositemFid ? <Lock id={applyPositemFid} type={APPLICATION_LOCK} /> : null}
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsForm
          draft={draft}
          onChange={setDraft}
          rules={applicationRules(base, user.branchProduct, openDealings(opened))}
          session={session}
          looksUp={!applyPositemFid}
          scans
          onBarcode={(code) => void lookAtBarcode(code)}
          barcodeError={
            takenBarcode && takenBarcode === draft.itemBarcode ? $t({ defaultMessage: '已存在相同条码' }) : undefined
          }
          more={[areaRows(draft)]}
        />
      </ScrollView>
      <ActionFooter
        left={null}
        actions={[
          mayAudit &&
            !!applyPositemFid && { text: $t({ defaultMessage: '审核不通过' }), type: 'error', onPress: reject },
          {
            text: $t({ defaultMessage: '保存' }),
            type: 'warning',
            disabled: !draft.itemName,
            onPress: () => submit('save'),
          },
          mayAudit && {
            text: $t({ defaultMessage: '审核通过' }),
            type: 'primary',
            disabled: !draft.itemName,
            onPress: () => submit('approve'),
          },
        ]}
      />
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/apply-goods/edit',
  component: ApplicationEditor,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
