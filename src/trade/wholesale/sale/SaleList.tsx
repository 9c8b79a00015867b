import { Modal } from '#/components/overlay/Modal';
import { DocumentScreen } from '#/documents/DocumentScreen';
import type { Saved, SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { SaleHead } from '#/trade/wholesale/sale/SaleHead';
import {
  isSalePending,
  mayEditSale,
  removeSaleLine,
  SALE_PRICE,
  SALE_RIGHTS,
  type Sale,
  saleEditor,
  saleState,
  saveSaleLine,
  useSaleOrder,
} from '#/trade/wholesale/sale/sale';
import type { SaleState } from '#/trade/wholesale/sale/saleDraft';
import { changeSold, promotionProblem, soldLines } from '#/trade/wholesale/sale/saleLines';
import { saveActions } from '#/trade/wholesale/saveActions';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { type WholesaleLine, wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

interface LineProps {
  sale: Sale;
  line: WholesaleLine;
  isEditable: boolean;
}

/** A line of a sale. Lines of a saved sale open in an editor, which reads the goods and their lots again. */
function SaleLineCard({ sale, line, isEditable }: LineProps) {
  const setting = useSession((state) => state.setting);
  const change = (useQty: number, itemMemo?: string) => {
    const { line: counted, problem } = changeSold(line, { useQty });
    const refused = problem ?? promotionProblem(counted, line);
    if (refused) return Modal.error(refused);
    saveSaleLine(sale, { ...counted, itemMemo });
  };
  return (
    <WholesaleLineCard
      {...quantityBounds('wholesale', setting, line.itemUseQty)}
      line={line}
      priceAuthority={SALE_PRICE}
      editable={isEditable && !sale.key}
      disabled={!isEditable}
      nameColor={line.isUnscanned ? 'light' : undefined}
      extra={[
        !!line.isUnscanned && $t({ defaultMessage: '待扫描' }),
        $t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' }),
        !!line.itemStorePlace && $t({ defaultMessage: '仓库位置：{place}' }, { place: line.itemStorePlace }),
      ]}
      onChange={change}
      onPress={() => navigate(saleEditor(sale), { item: line, doc: sale.key })}
      onRemove={() => removeSaleLine(sale, line)}
    />
  );
}

interface Props {
  sale: Sale;
  kind: SavedKind<SaleState, { orderFid: string }>;
  onSaved: (saved: Saved<SaleState, { orderFid: string }>) => void;
}

/** The list of a sale, either the unfinished one or a saved one. */
export function SaleList({ sale, kind, onSaved }: Props) {
  const order = useSaleOrder(sale);
  const sold = soldLines(order.details);
  const isEditable = mayEditSale(order);
  const submit = useDocumentSubmit(kind, sale, onSaved);
  return (
    <DocumentScreen
      lines={order.details}
      extraData={isEditable}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => <SaleLineCard sale={sale} line={line} isEditable={isEditable} />}
      head={<SaleHead sale={sale} isEditable={isEditable} />}
      footer={
        <WholesaleFooter
          lines={sold}
          priceRight={SALE_PRICE}
          actions={
            isSalePending(order)
              ? saveActions({ rights: SALE_RIGHTS, submit, isEmpty: sold.length === 0 })
              : [{ text: saleState(order).text, type: 'primary', disabled: true, onPress: () => {} }]
          }
        />
      }
    />
  );
}
