import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { type FormRow, picked } from '#/components/form/formRows';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { Form } from '#/components/input/Form';
import { scanByCamera } from '#/components/media/CameraScanner';
import { pickCategories } from '#/components/picker/pickers';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { createRecord, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { isSameRecord } from '#/services/documents/changes';
import { serverNow } from '#/services/http/serverClock';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { asGrade } from '#/trade/till/grades';
import { priceText } from '#/trade/till/priceTexts';
import { barcodeKind, barcodesIn, ownBranch } from '#/trade/till/promotionBarcode/barcodeKind';
import { type BarcodeForm, copiesProblem, goodsOfBarcode } from '#/trade/till/promotionBarcode/barcodeRules';
import { mayEditBarcodes, offerNames } from '#/trade/till/promotionBarcode/barcodeState';
import { copiesRow, type PrintSettings } from '#/trade/till/promotionBarcode/copiesRow';
import { usePrintBarcodes } from '#/trade/till/promotionBarcode/usePrintBarcodes';
import { rateText } from '#/trade/till/rateText';
import { retailGoods } from '#/trade/till/retailGoods';
import { pickPricedGoods } from '#/trade/till/retailPickers';

const newForm = (): BarcodeForm => ({
  mode: 'ITEM',
  type: 'DISCOUNT',
  dateFrom: dayjs(serverNow()).format('YYYY-MM-DD HH:mm'),
  dateTo: dayjs(serverNow()).endOf('day').format('YYYY-MM-DD HH:mm'),
  memo: '',
});

/** Returns the rates from 9.9折 to 0.1折. */
const rates = () =>
  Array.from({ length: 99 }, (_, place) => (99 - place) / 100).map((value) => ({ value, label: rateText(value) }));

type Rows = readonly (FormRow<BarcodeForm> | false)[];

/** The rows for the goods or the category. */
const scopeRows = ({ mode, goods, category }: BarcodeForm): Rows => [
  {
    type: 'options',
    title: $t({ defaultMessage: '打印方式' }),
    value: mode,
    options: [
      { value: 'ITEM', label: $t({ defaultMessage: '按商品' }) },
      { value: 'CATEGORY', label: $t({ defaultMessage: '按类别' }) },
    ],
    // A category has no single price.
    follow: ({ type }, value) =>
      value === 'CATEGORY' ? { mode: 'CATEGORY', type: 'DISCOUNT' } : { mode: 'ITEM', type },
  },
  mode === 'ITEM' && {
    type: 'choice',
    title: $t({ defaultMessage: '促销商品' }),
    required: true,
    text: goods && `${goods.itemName} ¥${priceText(goods.itemBranchSalePrice)}`,
    open: () => picked(pickPricedGoods(ownBranch()), (_, found) => ({ goods: asGrade(found.goods, found.grade) })),
  },
  mode === 'CATEGORY' && {
    type: 'choice',
    title: $t({ defaultMessage: '商品类别' }),
    required: true,
    text: category?.categoryName,
    open: () =>
      picked(pickCategories({ value: category ? [category.categoryCode] : [], multiple: false }), (_, [first]) => ({
        category: first,
      })),
  },
];

/** The rows for the discount and its period. */
const offerRows = ({ mode, type }: BarcodeForm): Rows => [
  {
    type: 'options',
    title: $t({ defaultMessage: '促销类型' }),
    field: 'type',
    locked: mode === 'CATEGORY',
    options: optionsOf(offerNames()),
  },
  type === 'DISCOUNT' && {
    type: 'options',
    title: $t({ defaultMessage: '折扣率' }),
    field: 'discountRate',
    required: true,
    options: rates(),
  },
  type === 'ONE_PRICE' && {
    type: 'number',
    title: $t({ defaultMessage: '一口价数量/重量' }),
    field: 'onePriceAmount',
    required: true,
    precision: 3,
    emptyAs: 'nothing',
  },
  type === 'ONE_PRICE' && {
    type: 'number',
    title: $t({ defaultMessage: '一口价金额' }),
    field: 'onePriceMoney',
    required: true,
    precision: 2,
    emptyAs: 'nothing',
  },
  { type: 'date', mode: 'datetime', title: $t({ defaultMessage: '开始时间' }), field: 'dateFrom' },
  { type: 'date', mode: 'datetime', title: $t({ defaultMessage: '结束时间' }), field: 'dateTo' },
  { type: 'text', title: $t({ defaultMessage: '备注' }), field: 'memo', maxLength: 100 },
];

/** Makes barcodes and prints them. If the form hasn't changed since, the same ones are printed again. */
export function NewBarcode({ navigation }: { navigation: ScreenNavigation }) {
  const [begun] = useState(newForm);
  const [record] = useState(() => createRecord(begun));
  const form = useDocumentState(record, (state) => state);
  const [settings, setSettings] = useState<PrintSettings>({ copies: 1 });
  const copies = form.mode === 'CATEGORY' ? 1 : settings.copies;
  const { formatRow, canPrint, printBarcodes } = usePrintBarcodes();

  const change = (update: (held: BarcodeForm) => BarcodeForm) => {
    const held = record.get();
    const changed = update(held);
    // Leaving a field reports the same values again.
    if (isSameRecord(changed, held)) return;
    // A changed form makes new barcodes, unless the result of the last try is still unknown.
    const isOpen = held.attempt?.state === 'sent';
    record.set({ ...changed, ...(!isOpen && { barcodes: undefined, attempt: undefined }) });
  };
  const scan = (code: string) =>
    scanItem(
      retailGoods.getItemByScan(code, ownBranch()),
      (goods) => change((held) => ({ ...held, mode: 'ITEM', goods: goodsOfBarcode(goods, code) })),
      code,
      { changeMessageType: true },
    );
  const save = useDocumentSubmit(barcodeKind, record, ({ number }) => void printBarcodes(barcodesIn(number), copies));
  // Made barcodes are in the list, even if they aren't printed, so closing the form loses nothing.
  useKeepChanges(!isSameRecord(form, begun), () => !record.get().barcodes);
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '扫码' }), icon: 'scan', onPress: () => void scanByCamera() },
  ]);

  return (
    <Form>
      <Scanner onSuccess={scan} />
      <ScrollView keyboardShouldPersistTaps="handled">
        <FormFields draft={form} onChange={change} groups={[{ rows: scopeRows(form) }, { rows: offerRows(form) }]} />
        <FormFields
          draft={{ copies }}
          onChange={setSettings}
          groups={[{ title: $t({ defaultMessage: '打印' }), rows: [formatRow, copiesRow()] }]}
          refuse={(wanted) => (wanted.copies === undefined ? undefined : copiesProblem(wanted.copies, form.mode))}
        />
      </ScrollView>
      <ConfirmFooter disabled={!mayEditBarcodes()} onPress={() => canPrint() && void save({ audit: false })}>
        {$t({ defaultMessage: '打印' })}
      </ConfirmFooter>
    </Form>
  );
}
