import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import type { FormRow } from '#/components/form/formRows';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { Form } from '#/components/input/Form';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { priceText } from '#/trade/till/priceTexts';
import { ownBranch } from '#/trade/till/promotionBarcode/barcodeKind';
import { copiesProblem } from '#/trade/till/promotionBarcode/barcodeRules';
import { barcodeTag, mayEditBarcodes, offerFact, offerNames } from '#/trade/till/promotionBarcode/barcodeState';
import { copiesRow, type PrintSettings } from '#/trade/till/promotionBarcode/copiesRow';
import {
  limitTimePolicyBarcodeBatchCancel,
  type PromotionBarcode,
} from '#/trade/till/promotionBarcode/promotionBarcodeService';
import { usePrintBarcodes } from '#/trade/till/promotionBarcode/usePrintBarcodes';
import { rateText } from '#/trade/till/rateText';

const cancelStep = (): Step<PromotionBarcode> => ({
  text: $t({ defaultMessage: '作废' }),
  isOffered: ({ barcode_state }) => barcode_state === 'IN_EFFECT' && mayEditBarcodes(),
  checks: [() => confirm($t({ defaultMessage: '是否确认作废' }))],
  act: ({ barcode }) => limitTimePolicyBarcodeBatchCancel({ branch_num: ownBranch().branchNum, barcodes: [barcode] }),
});

/** The rate can't be changed, as a till may have read the barcode already. */
const fixedRateRow = ({ policy_type, discount_rate = 0 }: PromotionBarcode): FormRow<PrintSettings> | false =>
  policy_type === 'DISCOUNT' && {
    type: 'choice',
    title: $t({ defaultMessage: '折扣率' }),
    text: rateText(discount_rate),
    async open() {
      Toast.info($t({ defaultMessage: '折扣率不支持编辑' }), 1);
      return undefined;
    },
  };

interface Props {
  navigation: ScreenNavigation;
  record: PromotionBarcode;
  reload: () => void;
}

/** Shows a saved barcode, which can be printed again and voided. */
export function SavedBarcode({ navigation, record, reload }: Props) {
  const take = useSteps(reload);
  const cancel = cancelStep();
  useHeaderActions(navigation, [
    {
      title: cancel.text,
      disabled: !cancel.isOffered(record),
      onPress: () => void take(cancel, record),
    },
  ]);
  const { formatRow, canPrint, printBarcodes } = usePrintBarcodes();
  const [settings, setSettings] = useState<PrintSettings>({ copies: 1 });
  const [offerLabel, offer] = offerFact(record);
  const hasOnePrice = record.policy_type === 'ONE_PRICE';

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <InfoCard
          title={record.item_name}
          facts={[
            [$t({ defaultMessage: '促销条码' }), record.barcode],
            [$t({ defaultMessage: '状态' }), barcodeTag(record).text],
            [$t({ defaultMessage: '促销类型' }), offerNames()[record.policy_type]],
            hasOnePrice && [offerLabel.replace(/[：:]\s*$/, ''), offer],
            [$t({ defaultMessage: '标准售价' }), priceText(record.regular_price)],
            [$t({ defaultMessage: '开始时间' }), record.date_from],
            [$t({ defaultMessage: '结束时间' }), record.date_to],
          ]}
        />
        <FormFields
          draft={settings}
          onChange={setSettings}
          groups={[{ rows: [fixedRateRow(record), formatRow, copiesRow()] }]}
          refuse={({ copies }) => (copies === undefined ? undefined : copiesProblem(copies, 'ITEM'))}
        />
      </ScrollView>
      {record.barcode_state !== 'CANCELED' && (
        <ConfirmFooter onPress={() => canPrint() && void printBarcodes([record.barcode], settings.copies)}>
          {$t({ defaultMessage: '打印' })}
        </ConfirmFooter>
      )}
    </Form>
  );
}
