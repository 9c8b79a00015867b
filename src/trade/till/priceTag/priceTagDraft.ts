import type { PayloadAction } from '@reduxjs/toolkit';
import { draftOf } from '#/documents/documentStore';
import { by, draftLines } from '#/documents/draftLines';
import { lineKey } from '#/services/documents/lineKey';
import type { Attempt } from '#/services/documents/orderFields';
import type { GoodsGrade, GoodsImage, GoodsRecord } from '#/services/goods/records';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import type { ReportFormatParam } from '#/trade/till/priceTag/priceTagRequestService';

/** Requested price tags of one product or grade. */
export interface PriceTagLine {
  itemNum: number;
  itemGradeNum?: number;
  itemName: string;
  /** The number of tags. */
  itemAmount: number;
  item: GoodsRecord;
  gradeItem?: GoodsGrade;
  posImageDTOS?: GoodsImage[];
}

export interface PriceTagDraft {
  details: PriceTagLine[];
  /** The template of the back office for printing the request. */
  webTemplate?: ReportFormatParam;
  memo: string;
  number?: string;
  attempt?: Attempt;
}
export const noTags: PriceTagDraft = { details: [], memo: '' };

const tagged = draftLines<PriceTagDraft, PriceTagLine>({
  lines: ({ details }) => details,
  same: by('itemNum', 'itemGradeNum'),
});

export const posPriceTagSlice = defineSlice({
  key: 'posPriceTag',
  initialState: noTags,
  reducers: {
    setWebTemplate(state: PriceTagDraft, { payload }: PayloadAction<PriceTagDraft['webTemplate']>) {
      state.webTemplate = payload;
    },
    setMemo(state: PriceTagDraft, { payload }: PayloadAction<string>) {
      state.memo = payload;
    },
    setOrderItem: tagged.setItem,
    removeOrderItem: tagged.removeBy<Pick<PriceTagLine, 'itemNum' | 'itemGradeNum'>>(
      by<PriceTagLine>('itemNum', 'itemGradeNum'),
    ),
    clear: () => noTags,
  },
  stored: true,
  stamped: true,
  work: ({ details, memo }) => ({ name: $t({ defaultMessage: '价签申请单' }), lines: details.length, memo }),
});

const { setOrderItem, removeOrderItem } = posPriceTagSlice.actions;

/** The unfinished request. */
export const priceTagDraft = draftOf(posPriceTagSlice);

export const draftedTags = (line: Pick<PriceTagLine, 'itemNum' | 'itemGradeNum'>): PriceTagLine | undefined =>
  priceTagDraft.get().details.find((each) => lineKey(each) === lineKey(line));

/** Stores the number of requested tags. With 0 the line is removed. */
export const askForTags = (line: PriceTagLine, itemAmount: number): void =>
  priceTagDraft.dispatch(itemAmount > 0 ? setOrderItem({ ...line, itemAmount }) : removeOrderItem(line));
