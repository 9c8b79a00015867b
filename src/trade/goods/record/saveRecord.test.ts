import { layOver } from '#/services/documents/changes';
import type { GoodsInfoForm } from '#/services/goods/goodsInfoService';
import { type GoodsOpened, goodsDraftOf, recordOf } from '#/trade/goods/record/goodsDraft';
import { gradesLike } from '#/trade/goods/record/gradeLines';
import { goodsParts, recordSaver } from '#/trade/goods/record/saveRecord';
import { answerWith, bindPlainSession } from '#test/wire';

const picture = (posImageId: number) => ({ posImageId, posImageUrl: `https://pictures/${posImageId}` });
const taken = { url: 'data:image/png;base64,AA==', deleted: false, local: { name: 'a.png', mime: 'image/png' } };

const draftOf = (item: Partial<GoodsOpened>) => goodsDraftOf({ itemName: '香梨', ...item }, [], 'itemCostPrice');
const opened = (itemNum: number) => draftOf({ itemNum, posImageDTOS: [picture(1), picture(2)], posItemGrades: [] });

/** Goods with two old pictures, of which the user has removed one, and a new one. */
function changed(itemNum: number) {
  const draft = opened(itemNum);
  const [kept, removed] = draft.images;
  return {
    ...draft,
    images: [kept!, { ...removed!, deleted: true }, taken],
    posItemGrades: [{ itemGradeName: '特级', itemGradeCode: '71' }],
  };
}

/** The record after a save without a reply. */
const stored = {
  itemNum: 7,
  posImageDTOS: [picture(1), picture(2), picture(3)],
  posItemGrades: [{ itemGradeNum: 710, itemGradeName: '特级', itemGradeCode: '71' }],
};

/** A simulated back office in which some calls fail. */
function backOffice(...failing: string[]) {
  bindPlainSession({ user: { privileges: ['商品档案编辑'] } });
  const steps: string[] = [];
  const saves: GoodsInfoForm[] = [];
  answerWith(({ url, body }) => {
    const step = ['upload', 'saveOrUpdateItem', 'remove'].find((name) => url.includes(name))!;
    steps.push(step);
    if (step === 'saveOrUpdateItem') saves.push(JSON.parse(String(body)));
    if (failing.includes(step)) return { body: { code: 1, msg: '没有保存' } };
    const content = step === 'upload' ? [picture(3)] : undefined;
    return { body: { code: 0, content } };
  });
  return { steps, saves };
}

// Browsers read a chosen file through `fetch`.
beforeAll(() =>
  Object.assign(globalThis, { fetch: async () => ({ ok: true, blob: async () => new Blob(['picture']) }) }),
);
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));

test('a save that fails removes no picture; the next one repeats neither pictures nor grades that may have arrived', async () => {
  const draft = changed(7);
  const saveRecord = recordSaver();
  const first = backOffice('saveOrUpdateItem');
  await expect(saveRecord(draft, false)).rejects.toThrow('没有保存');
  expect(first.steps).toEqual(['upload', 'saveOrUpdateItem']);
  expect(first.saves[0]!.appPosImages).toEqual([picture(3)]);

  const second = backOffice();
  const record = layOver({ opened: opened(7), held: draft, now: draftOf(stored) }, goodsParts);
  expect(await saveRecord(record, false)).toEqual([]);
  expect(second.steps).toEqual(['saveOrUpdateItem', 'remove']);
  expect(second.saves[0]).toMatchObject({ appPosImages: [], posItemGrades: stored.posItemGrades });
});

test('labels that two users have added are both there', () => {
  const [fresh, organic, imported] = [1, 2, 3].map((itemLabelNum) => ({ itemLabelNum, paramName: '' }));
  const labelled = (...itemLabelList: GoodsOpened['itemLabelList'] & object) => draftOf({ itemLabelList });
  const moments = {
    opened: labelled(fresh!),
    held: labelled(fresh!, organic!),
    now: labelled(fresh!, imported!),
  };
  expect(layOver(moments, goodsParts).itemLabelList).toEqual([fresh, imported, organic]);
});

test('a save names the pictures that could not be sent or removed', async () => {
  const { steps } = backOffice('upload', 'remove');
  expect(await recordSaver()(changed(7), false)).toMatchObject([{ id: 2 }, taken]);
  expect(steps).toContain('saveOrUpdateItem');
});

test('a copy leaves pictures and grades of its source alone', async () => {
  const { steps } = backOffice();
  const copy = changed(0);
  await recordSaver()(copy, false);
  expect(steps).toEqual(['upload', 'saveOrUpdateItem']);
  expect(recordOf(copy, [], false).posImageDTOS).toEqual([picture(1)]);

  const [own, first] = gradesLike({
    itemCode: '',
    posItemGrades: [
      { itemGradeNum: 1, itemGradeName: '香梨', itemGradeCode: '7', itemGradeDefault: true },
      stored.posItemGrades[0]!,
    ],
  })!;
  expect([own, first]).toEqual([
    { itemGradeName: '香梨', itemGradeCode: '', itemGradeDefault: true },
    { itemGradeName: '特级', itemGradeCode: '' },
  ]);
});
