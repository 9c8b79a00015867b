import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { isAllowed } from '#/components/session/isAllowed';
import { useLostReply } from '#/documents/useLostReply';
import { useMade } from '#/documents/useMade';
import { saveGoodsTemplates, searchGoodsInfo } from '#/services/goods/goodsInfoService';
import { authUser } from '#/services/rights/authority';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { needsDealings } from '#/trade/goods/record/GoodsForm';
import { missingAttribute, modelProblem, recordProblem } from '#/trade/goods/record/goodsChecks';
import { type GoodsDraft, isNew, modelOf } from '#/trade/goods/record/goodsDraft';
import { KIT_TYPES } from '#/trade/goods/record/kitMembers';
import { recordSaver, type SavedRecord } from '#/trade/goods/record/saveRecord';
import { barcodeWarning, confirmDespite } from '#/trade/goods/takenBarcode';

/** A required attribute is named first, because it is the one that users forget. */
function problemOf(draft: GoodsDraft): string | undefined {
  const seesAttributes = authUser(getSession().user.privileges, '商品档案拓展属性查询');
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

const ask = (warning: string | undefined): Promise<boolean> => {
  const title = $t({ defaultMessage: '保存商品' });
  return warning ? confirmDespite(warning, title) : confirm($t({ defaultMessage: '请确认是否保存商品?' }), { title });
};

/** More goods than anybody gives one name. */
const ALL = 1000;
const goodsNamed = async (name: string): Promise<number[]> =>
  (await searchGoodsInfo(name, 1, ALL)).filter(({ itemName }) => itemName === name).map(({ itemNum }) => itemNum);

interface Options {
  onSaved: (saved: SavedRecord) => void;
  onModel: () => void;
}

/** Saves a product record, or makes it the model for new goods. */
export function useSaveGoods(draft: GoodsDraft, { onSaved, onModel }: Options) {
  const { watch, maySaveAgain } = useLostReply();
  const made = useMade(goodsNamed);
  const [saveRecord] = useState(recordSaver);
  const { run: save } = useRequest(
    async (record: GoodsDraft) => {
      if (isNew(record)) await made.begin(record.itemName);
      return watch(saveRecord(record, needsDealings(getSession(), draft)));
    },
    {
      onSuccess: onSaved,
      toast: $t({ defaultMessage: '提交中' }),
    },
  );
  /** New goods that an earlier try has made are changed from here on. */
  const identified = async (record: GoodsDraft): Promise<GoodsDraft> =>
    isNew(record) ? { ...record, itemNum: (await made.look()) ?? 0 } : record;
  const { run: check } = useRequest(
    async (held: GoodsDraft) => {
      const record = await identified(held);
      return { record, warning: await warningAbout(record) };
    },
    {
      onSuccess: async ({ record, warning }) => {
        if ((await ask(warning)) && (!isNew(record) || (await maySaveAgain()))) void save(record);
      },
    },
  );
  const { run: saveModel } = useRequest((record: GoodsDraft) => saveGoodsTemplates(modelOf(record)), {
    onSuccess: onModel,
  });

  const onlyIf = (problem: string | undefined, go: (draft: GoodsDraft) => unknown) => {
    if (!isAllowed('商品档案编辑')) return;
    if (problem) Modal.error(problem);
    else void go(draft);
  };
  return {
    save: () => onlyIf(problemOf(draft), check),
    saveModel: () => onlyIf(modelProblem(draft), saveModel),
  };
}
