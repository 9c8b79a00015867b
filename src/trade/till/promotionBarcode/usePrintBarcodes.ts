import dayjs from 'dayjs';
import { useState } from 'react';
import type { FormRow } from '#/components/form/formRows';
import { picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickOption } from '#/components/picker/pickers';
import { labelObstacle, type PreparedItem, useStandardRetailPrinter } from '#/devices/labels/useStandardPrinter';
import { leadToSetting } from '#/devices/printing/leadToSetting';
import { showDone } from '#/documents/resultPage';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { formatQuery, reportFormatParamsRead } from '#/trade/till/priceTag/priceTagRequestService';
import { ownBranch } from '#/trade/till/promotionBarcode/barcodeKind';
import {
  limitTimePolicyBarcodeFindCode,
  type PromotionBarcode,
} from '#/trade/till/promotionBarcode/promotionBarcodeService';

const REPORT_TYPE = '限时促销条码';

/** Returns the values of a label, with the field names of templates. */
const printItem = (record: PromotionBarcode, printNums: number): PreparedItem => ({
  limitTimePolicyBarcode: record.barcode,
  itemNum: record.item_num,
  itemCode: record.item_code,
  itemName: record.item_name,
  itemBarCode: record.item_barcode,
  itemBranchRegularPrice: record.regular_price,
  discountRate: record.discount_rate,
  payMoney: record.pay_money,
  discountMoney: record.discount_money,
  onePriceMoney: record.one_price_money,
  printNums,
  policyDate: `${record.date_from}-${record.date_to}`,
  printTime: dayjs(serverNow()).format('YYYY-MM-DD HH:mm:ss'),
  itemBrand: record.item_brand,
  itemAddr: record.item_addr,
  itemCategory: record.item_category,
  itemCategoryCode: record.item_category_code,
  itemUnit: record.item_unit,
});

interface Format extends Option {
  isUsual?: boolean;
}
const loadFormats = async (): Promise<Format[]> =>
  ((await reportFormatParamsRead(formatQuery(REPORT_TYPE)))?.params ?? []).map(
    ({ report_id, report_name, report_default }) => ({
      value: report_id,
      label: report_name,
      isUsual: report_default,
    }),
  );

/** Prints barcodes with a layout that the user chooses. */
export function usePrintBarcodes() {
  const { data: formats } = useLoad(loadFormats, [], { onError: tellFailure });
  const [chosen, choose] = useState<Option>();
  const format = chosen ?? formats?.find(({ isUsual }) => isUsual) ?? (formats?.length === 1 ? formats[0] : undefined);
  const { print } = useStandardRetailPrinter();

  const formatRow: FormRow<object> = {
    type: 'choice',
    title: $t({ defaultMessage: '打印格式' }),
    required: true,
    text: format?.label,
    open: () =>
      picked(
        pickOption({ title: $t({ defaultMessage: '选择打印格式' }), value: format, fetch: loadFormats }),
        (_, option) => {
          choose(option);
          return {};
        },
      ),
  };

  /** Shows what is missing for printing, before the barcodes are saved. */
  const canPrint = (): boolean => {
    if (!format) Modal.error($t({ defaultMessage: '请先选择打印格式' }));
    const obstacle = format && labelObstacle(format.value);
    if (obstacle) void leadToSetting(obstacle, 'homepage/printer-setting');
    return !!format && !obstacle;
  };

  const { run: printBarcodes } = useRequest(
    async (barcodes: readonly string[], copies: number) => {
      const records = await limitTimePolicyBarcodeFindCode({ branch_num: ownBranch().branchNum, barcodes });
      if (!barcodes.length || records.length < barcodes.length)
        throw new Error($t({ defaultMessage: '未查询到该条码相关信息' }));
      return records.map((record) => printItem(record, copies));
    },
    {
      onSuccess: async (itemsJson) => {
        const outcome = await print({
          reportId: format?.value,
          itemsJson,
          type: 'WEB限时促销条码',
          report_type: REPORT_TYPE,
        });
        // After a failure the message is shown, and the user can print the barcodes again.
        if (!outcome.success) return;
        showDone('retail/pos-promotion-code/list');
      },
    },
  );
  return { formatRow, canPrint, printBarcodes };
}
