import { useState } from 'react';
import { formFacts } from '#/components/form/formFacts';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { isAllowed } from '#/components/session/isAllowed';
import { alike } from '#/documents/alike';
import { createRecord } from '#/documents/documentStore';
import { readAgain } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { goodsRecordFacts } from '#/screens/vio/goods-info/goodsFacts';
import { readRecord } from '#/screens/vio/goods-info/readGoods';
import { layOver } from '#/services/documents/changes';
import type { GalleryImage } from '#/services/documents/images';
import { saveGoodsTemplates, searchGoodsInfo } from '#/services/goods/goodsInfoService';
import { pick } from '#/services/http/pick';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsCommissionRows } from '#/trade/goods/record/flagRows';
import { needsDealings } from '#/trade/goods/record/GoodsForm';
import { missingAttribute, modelProblem, recordProblem } from '#/trade/goods/record/goodsChecks';
import { type GoodsDraft, goodsDraftOf, grossBaseOf, isNew, modelOf } from '#/trade/goods/record/goodsDraft';
import { KIT_TYPES } from '#/trade/goods/record/kitMembers';
import { goodsParts, recordSaver } from '#/trade/goods/record/saveRecord';
import { barcodeWarning, confirmGoods } from '#/trade/goods/takenBarcode';

/** Returns the first problem of the record. A missing attribute comes first, as users often forget it. */
function problemOf(draft: GoodsDraft): string | undefined {
  const seesAttributes = may('商品档案拓展属性查询');
  const missing = seesAttributes ? missingAttribute(draft.itemExtends, draft.posItemMatrix) : undefined;
  return missing ?? recordProblem(draft);
}

const isEmptyKit = ({ itemType = 1, posItemKits = [] }: GoodsDraft): boolean =>
  KIT_TYPES.includes(itemType) && !posItemKits.length;

/** Returns what the user should know before the record is saved. */
const warningAbout = async (draft: GoodsDraft): Promise<string | undefined> => {
  const { itemNum, itemBarcode = '' } = draft;
  const taken = await barcodeWarning({ itemNum, itemBarcode });
  return taken ?? (isEmptyKit(draft) ? $t({ defaultMessage: '组合明细商品为空' }) : undefined);
};

/** A page size that holds all goods with the same name. */
const ALL = 1000;

/** Returns the current record. The reply lacks the ranges of the goods, so they are taken from the draft. */
const readDraft = async ({ itemNum, itemExtends, manageTemplates }: GoodsDraft): Promise<GoodsDraft> =>
  goodsDraftOf({ ...(await readRecord(itemNum)), manageTemplates }, itemExtends, grossBaseOf(getSession().setting));

interface SavedGoods {
  /** Pictures that could not be stored or removed. */
  failed: GalleryImage[];
  /** The current record. Absent for new goods, and if it can't be read. */
  now?: GoodsDraft;
}

interface EditedGoods {
  record: GoodsDraft;
  opened: GoodsDraft;
}

/** Goods of other users may have the same name, but differ in these fields. */
const TOLD_APART_BY = ['itemName', 'itemUnit', 'itemCategoryCode', 'itemPlace', 'itemRegularPrice'] as const;

/** The rules of a save. New goods without a reply are found by their typed data, and changed by the next save. */
const goodsKind = (save: ReturnType<typeof recordSaver>): SavedKind<EditedGoods, SavedGoods> => ({
  number: {
    get: ({ record }) => (isNew(record) ? undefined : String(record.itemNum)),
    set: (edited, number) => ({ ...edited, record: { ...edited.record, itemNum: Number(number ?? 0) } }),
  },
  checks: [
    async ({ record }) => confirmGoods(await warningAbout(record)),
    readAgain(async ({ record }) => (isNew(record) ? undefined : readDraft(record)), {
      lay: (moments) => layOver(moments, goodsParts, [['itemMinPrice', 'itemMaxPrice']]),
      facts: (record) => [
        [$t({ defaultMessage: '商品名称' }), record.itemName],
        ...formFacts(record, goodsCommissionRows(record).rows),
        ...goodsRecordFacts(record, record.itemExtends).flatMap(({ facts }) => facts),
      ],
    }),
  ],
  async send({ record }) {
    const failed = await save(record, needsDealings(getSession(), record));
    return { failed, now: isNew(record) ? undefined : await readDraft(record).catch(() => undefined) };
  },
  async find({ record }) {
    const { itemName, itemCode, itemBarcode } = record;
    // The back office assigns missing codes.
    const codes = { itemCode: itemCode || undefined, itemBarcode: itemBarcode || undefined };
    return alike(await searchGoodsInfo(itemName.trim(), 1, ALL), 'itemNum', {
      ...pick(record, TOLD_APART_BY),
      ...codes,
    });
  },
});

interface Options {
  /** The draft as it was opened or last saved. */
  opened: GoodsDraft;
  onSaved: (saved: SavedGoods) => void;
  onModel: () => void;
}

/** Saves a product record, or makes it the model for new goods. */
export function useSaveGoods(draft: GoodsDraft, { opened, onSaved, onModel }: Options) {
  const [edited] = useState(() => createRecord<EditedGoods>({ record: draft, opened }));
  const [kind] = useState(() => goodsKind(recordSaver()));
  const submit = useDocumentSubmit(kind, edited, ({ reply = { failed: [] } }) => onSaved(reply));
  const save = () => {
    const last = edited.get();
    edited.set(
      isNew(draft) ? { ...last, record: { ...draft, itemNum: last.record.itemNum } } : { record: draft, opened },
    );
    return submit({ audit: false });
  };
  const { run: saveModel } = useRequest((record: GoodsDraft) => saveGoodsTemplates(modelOf(record)), {
    onSuccess: onModel,
  });

  const onlyIf = (problem: string | undefined, go: (draft: GoodsDraft) => unknown) => {
    if (!isAllowed('商品档案编辑')) return;
    if (problem) Modal.error(problem);
    else void go(draft);
  };
  return {
    save: () => onlyIf(problemOf(draft), save),
    saveModel: () => onlyIf(modelProblem(draft), saveModel),
  };
}
