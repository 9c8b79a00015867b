import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import type { PaperSize, PrintableOrder, TPrintOrderType } from '#/devices/printing/printedOrder';
import { type PrintTemplateElement, printTemp } from '#/devices/printing/printTemplate';
import { receiptKinds } from '#/devices/printing/receiptKinds';
import { builtInReceipt } from '#/devices/printing/receiptLayouts';
import { usePrinter } from '#/devices/printing/usePrinter';
import { backOffice } from '#/services/http/calls';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** A receipt that head office has designed. */
interface PrintTemplate {
  /** JSON text of `size` and `list`. */
  report_json?: string;
}

const findTemplate = backOffice('/vireon-center/center/base/quorix.vio.', 'data').post<
  PrintTemplate | undefined,
  { param: string }
>('reportformat.finddefaultbyname');

/** Reads the back office's layout with the name, if it has one. */
const getPrintTemp = (name: string) => findTemplate({ param: name });

/** Prints documents of one kind. It asks first, and uses the back office's layout or the app's own. */
export function usePrintOrder(kind: TPrintOrderType) {
  const { enable, device, paper } = useSession(({ preferences }) => preferences.orderPrinter);
  const print = usePrinter(device, { useSUNMI: !enable });

  const { run } = useRequest(async () => {
    const found = await getPrintTemp(`APP_${receiptKinds[kind].title}报表`);
    return {
      template: found?.report_json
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
    print(() =>
      template
        ? printTemp(template.list ?? [], order, kind, template.size, showPrice)
        : builtInReceipt(kind, order, paper, showPrice),
    );
  };
}
