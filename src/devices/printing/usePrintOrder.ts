import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import {
  type PaperSize,
  type PrintableOrder,
  type PrintTemplateElement,
  printTemp,
  type TPrintOrderType,
} from '#/devices/printing/printTemplate';
import {
  getBackOrderESC,
  getBackOrderESC80,
  getInnerOrderESC,
  getInnerOrderESC80,
  getReceiveOrderESC,
  getReceiveOrderESC80,
  getTransferInOrderESC,
  getTransferInOrderESC80,
  getTransferOutOrderESC,
  getTransferOutOrderESC80,
  getWholesaleBackOrderESC,
  getWholesaleBackOrderESC80,
  getWholesaleSaleOrderESC,
  getWholesaleSaleOrderESC80,
} from '#/devices/printing/receiptLayouts';
import { usePrinter } from '#/devices/printing/usePrinter';
import { backOffice } from '#/services/http/calls';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** A receipt as head office has laid it out. */
interface PrintTemplate {
  /** JSON text of `size` and `list`. */
  report_json: string;
}

const findTemplate = backOffice('/vireon-center/center/base/quorix.vio.', 'data').post<
  PrintTemplate | undefined,
  { param: string }
>('reportformat.finddefaultbyname');

/** The back office's own layout of that name, if it has one. */
export const getPrintTemp = (name: string) => findTemplate({ param: name });

type Layout = (order: never, showPrice?: boolean) => number[];

/** What the back office calls each kind of receipt, and how it is printed without a layout from there. */
const receipts: Record<TPrintOrderType, { template: string } & Record<PaperSize, Layout>> = {
  RECEIVE: { template: 'APP_收货单报表', 58: getReceiveOrderESC, 80: getReceiveOrderESC80 },
  RETURN: { template: 'APP_退货单报表', 58: getBackOrderESC, 80: getBackOrderESC80 },
  TRANSFER_IN: { template: 'APP_调入单报表', 58: getTransferInOrderESC, 80: getTransferInOrderESC80 },
  TRANSFER_OUT: { template: 'APP_调出单报表', 58: getTransferOutOrderESC, 80: getTransferOutOrderESC80 },
  WHOLESALE_SALE: { template: 'APP_批发销售单报表', 58: getWholesaleSaleOrderESC, 80: getWholesaleSaleOrderESC80 },
  WHOLESALE_RETURN: { template: 'APP_批发退货单报表', 58: getWholesaleBackOrderESC, 80: getWholesaleBackOrderESC80 },
  INNER_APPLY: { template: 'APP_内部申请单报表', 58: getInnerOrderESC, 80: getInnerOrderESC80 },
};

/** Prints documents of one kind: asks first, then uses the back office's layout or our own. */
export function usePrintOrder(kind: TPrintOrderType, setPrinter?: () => void) {
  const { enable, device, paper } = useSession(({ preferences }) => preferences.orderPrinter);
  const print = usePrinter(device, { useSUNMI: !enable, setPrinter });

  const { run } = useRequest(async () => {
    const found = await getPrintTemp(receipts[kind].template);
    return {
      template: found
        ? (JSON.parse(found.report_json) as { size?: PaperSize; list?: PrintTemplateElement[] })
        : undefined,
    };
  });

  return async (order: PrintableOrder, showPrice = true): Promise<void> => {
    const answer = await run();
    if (!answer) return;
    const { template } = answer;
    const question =
      template && template.size !== paper
        ? $t({ defaultMessage: '打印模板尺寸与当前打印机尺寸不一致，是否打印？' })
        : $t({ defaultMessage: '请确认是否打印？' });
    if (!(await confirm(question))) return;
    print(
      template
        ? printTemp(template.list ?? [], order, kind, template.size, showPrice)
        : receipts[kind][paper === 80 ? 80 : 58](order as never, showPrice),
    );
  };
}
