import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields, settleFields } from '#/components/form/FormFields';
import type { FormRow } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { CameraScanner } from '#/components/media/CameraScanner';
import { during } from '#/components/overlay/during';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { labelObstacle } from '#/devices/labels/useStandardPrinter';
import { leadToSetting } from '#/devices/printing/leadToSetting';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { getItemByBarCode } from '#/services/goods/goodsService';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  followMoney,
  followQuantity,
  followRate,
  type LabelForm,
  labelProblem,
  noLabel,
  scannedLabel,
} from '#/trade/till/discountLabel/discountLabel';
import { type LabelSetup, printDiscountLabel, readLabelSetup } from '#/trade/till/discountLabel/printDiscountLabel';
import type { ScaleBarcodeSettings } from '#/trade/till/discountLabel/scaleBarcode';

const EXTRA = 'itemBranchSalePrice,posItemGrades,itemMaxPrice,itemMinPrice,itemWeightFlag,itemBarcode';

const findGoods = (code: string) =>
  getItemByBarCode(code, { branchNum: getSession().user.branchNum, queryBranchSalePrice: true }, EXTRA);

/** Returns why tills couldn't read the labels. */
function settingsProblem({ discountPrefix, preBarcode }: ScaleBarcodeSettings): string | undefined {
  if (!discountPrefix) return $t({ defaultMessage: '前台参数未配置特惠折扣标签开始标识号' });
  return preBarcode ? undefined : $t({ defaultMessage: '前台参数未配置电子秤条码开始标识号' });
}

function rowsOf({ mode, itemQty }: LabelForm): FormRow<LabelForm>[] {
  // The weight comes from the barcode of a scale.
  const isWeighed = mode === 'DISCOUNT' || itemQty > 0;
  const rate: FormRow<LabelForm> = {
    type: 'number',
    title: $t({ defaultMessage: '折扣率' }),
    autoFocus: isWeighed,
    unit: '%',
    precision: mode === 'PRICE' ? 2 : 0,
    emptyAs: 'nothing',
    field: 'discount',
    follow: followRate,
  };
  if (mode === 'DISCOUNT')
    return [
      rate,
      {
        type: 'number',
        title: $t({ defaultMessage: '打印张数' }),
        field: 'printNums',
        precision: 0,
        bounds: [1],
      },
    ];
  return [
    {
      type: 'number',
      title: $t({ defaultMessage: '数量' }),
      autoFocus: !isWeighed,
      field: 'itemQty',
      precision: 3,
      follow: followQuantity,
    },
    rate,
    { type: 'number', title: $t({ defaultMessage: '金额' }), field: 'itemMoney', precision: 2, follow: followMoney },
  ];
}

interface Job {
  form: LabelForm;
  setup: LabelSetup;
}

const printing: Step<Job> = {
  get text() {
    return $t({ defaultMessage: '打印' });
  },
  isOffered: () => true,
  checks: [
    ({ form }) => labelProblem(form, getSession().user),
    async () => {
      // Discount labels always have a template.
      const obstacle = labelObstacle('usual');
      if (obstacle) await leadToSetting(obstacle, 'homepage/printer-setting');
      return !obstacle;
    },
  ],
  act: ({ form, setup }) => during($t({ defaultMessage: '打印中' }), printDiscountLabel(form, setup)),
};

function LabelEditor({ setup }: { setup: LabelSetup }) {
  const { settings } = setup;
  const [form, setForm] = useState(noLabel);
  const take = useSteps(() => {});

  const scan = async (code: string) => {
    const problem = settingsProblem(settings);
    if (problem) return Modal.error(problem);
    try {
      const search = findGoods(checkBarCode(code, settings.preBarcode));
      const goods = await scanItem(await during($t({ defaultMessage: '加载中' }), search), null, code);
      if (goods) setForm(scannedLabel(goods, code, settings, form.printNums));
    } catch (error) {
      // Unknown goods have already shown a toast. Other problems are shown in a dialog.
      void Scanner.error();
      tellFailure(error);
    }
  };
  const print = () => {
    const settled = settleFields(form, (draft) => [{ rows: rowsOf(draft) }]);
    void take({ ...printing, after: () => setForm(noLabel) }, { form: settled, setup });
  };

  const { item } = form;
  return (
    <Form>
      <Scanner onSuccess={scan} />
      <ScrollView keyboardShouldPersistTaps="handled">
        {item ? (
          <>
            <InfoCard
              facts={[
                [$t({ defaultMessage: '商品名称' }), item.itemName],
                [$t({ defaultMessage: '条码' }), item.itemBarcode],
                [$t({ defaultMessage: '规格' }), item.itemSpec],
                [
                  $t({ defaultMessage: '标准售价' }),
                  perUnit(`¥${unitPriceText(item.itemBranchSalePrice)}`, item.itemUnit),
                ],
                form.mode === 'DISCOUNT' && [
                  $t({ defaultMessage: '折后价' }),
                  form.discount ? yuanText(form.itemMoney) : '--',
                ],
              ]}
            />
            <FormFields key={form.barCode} draft={form} onChange={setForm} groups={[{ rows: rowsOf(form) }]} />
          </>
        ) : (
          <NoData type="goods" text={$t({ defaultMessage: '请扫描商品条码或电子秤标签' })} />
        )}
      </ScrollView>
      <ConfirmFooter disabled={!item} onPress={print}>
        {printing.text}
      </ConfirmFooter>
    </Form>
  );
}

/** Prints labels whose barcode reduces the price of one product at the till. */
function DiscountLabel() {
  const setup = useLoad(readLabelSetup);
  return <Loaded from={setup}>{(found) => <LabelEditor setup={found} />}</Loaded>;
}

export const StackScreen = defineScreen({
  name: 'retail/pos-discount-label/detail',
  component: DiscountLabel,
  options: { title: $t({ defaultMessage: '特惠折扣标签' }), headerRight: () => <CameraScanner /> },
});
