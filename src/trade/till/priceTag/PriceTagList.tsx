import type { ReactNode, Ref } from 'react';
import type { FlatList } from 'react-native';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { HeaderClear } from '#/components/header/HeaderClear';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { lineKey } from '#/services/documents/lineKey';
import type { GoodsBar } from '#/services/goods/goodsInfo';
import { sum } from '#/services/numbers/round';
import { PriceTagRow } from '#/trade/till/priceTag/PriceTagRow';
import { type PriceTagLine, posPriceTagSlice, priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { TemplateRow } from '#/trade/till/priceTag/TemplateRow';

/** Tags of grades are also found by the name of their product. */
const find = (lines: PriceTagLine[], keywords: string): PriceTagLine[] =>
  lines.filter(({ item }) => {
    const { itemBars = [] } = item as { itemBars?: GoodsBar[] };
    const itemBarcodes = itemBars.map(({ itemBarCode }) => itemBarCode).join();
    return filterItemsByKeywords([{ ...item, itemBarcodes }], keywords).length > 0;
  });

interface Props {
  /** Drawn below the template, such as a remark. */
  head?: ReactNode;
  /** Returns the number of a line's tags, or the control that changes it. */
  renderCopies: (line: PriceTagLine) => ReactNode;
  mayEdit?: boolean;
  onSubmit: () => void;
  listRef?: Ref<FlatList<PriceTagLine>>;
}

/** Shows all requested tags and their template. */
export function PriceTagList({ head, renderCopies, mayEdit = true, onSubmit, listRef }: Props) {
  const details = useDocumentState(priceTagDraft, (draft) => draft.details);
  return (
    <DocumentScreen
      listRef={listRef}
      lines={details}
      find={find}
      keyExtractor={lineKey}
      renderLine={(line) => <PriceTagRow line={line} extra={renderCopies(line)} />}
      head={
        <>
          <TemplateRow />
          {head}
        </>
      }
      footer={
        <SubmitFooter
          itemCount={details.length}
          totalCount={sum(details.map(({ itemAmount }) => itemAmount ?? 0))}
          center={false}
          disabled={!details.length || !mayEdit}
          onSubmit={onSubmit}
        />
      }
    />
  );
}

/** The button that empties the unfinished request. */
export function ClearPriceTags() {
  const amount = useDocumentState(priceTagDraft, ({ details }) => details.length);
  return <HeaderClear amount={amount} clear={() => priceTagDraft.dispatch(posPriceTagSlice.actions.clear())} />;
}
