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

/** Tags of grades are found by the name of their product, too. */
const find = (lines: PriceTagLine[], keywords: string): PriceTagLine[] =>
  lines.filter(({ item }) => {
    const { itemBars = [] } = item as { itemBars?: GoodsBar[] };
    const itemBarcodes = itemBars.map(({ itemBarCode }) => itemBarCode).join();
    return filterItemsByKeywords([{ ...item, itemBarcodes }], keywords).length > 0;
  });

interface Props {
  /** Stands below the template, such as a remark. */
  head?: ReactNode;
  /** How many tags a line has, or the way to change it. */
  renderCopies: (line: PriceTagLine) => ReactNode;
  mayEdit?: boolean;
  onSubmit: () => void;
  listRef?: Ref<FlatList<PriceTagLine>>;
}

/** All tags that are asked for, and the template that they are printed with. */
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

/** Empties the request that is being put together, as long as it holds anything. */
export function ClearPriceTags() {
  const amount = useDocumentState(priceTagDraft, ({ details }) => details.length);
  return <HeaderClear amount={amount} clear={() => priceTagDraft.dispatch(posPriceTagSlice.actions.clear())} />;
}
