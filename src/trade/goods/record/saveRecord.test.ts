import type { GoodsInfoForm } from '#/services/goods/goodsInfoService';
import { goodsDraftOf, recordOf } from '#/trade/goods/record/goodsDraft';
import { gradesLike } from '#/trade/goods/record/gradeLines';
import { recordSaver } from '#/trade/goods/record/saveRecord';
import { answerWith, bindPlainSession } from '#test/wire';

const picture = (posImageId: number) => ({ posImageId, posImageUrl: `https://pictures/${posImageId}` });
const taken = { url: 'data:image/png;base64,AA==', deleted: false, local: { name: 'a.png', mime: 'image/png' } };

/** Goods with two pictures, of which the user has removed one and taken another. */
function changed(itemNum: number) {
  const draft = goodsDraftOf(
    { itemNum, itemName: '香梨', posImageDTOS: [picture(1), picture(2)] },
    [],
    'itemCostPrice',
  );
  const [kept, removed] = draft.images;
  return {
    ...draft,
    images: [kept!, { ...removed!, deleted: true }, taken],
    posItemGrades: [{ itemGradeName: '特级', itemGradeCode: '71' }],
  };
}

/** The record as the back office has it after a save. */
const stored = {
  itemNum: 7,
  posImageDTOS: [picture(1), picture(3)],
  posItemGrades: [{ itemGradeNum: 710, itemGradeName: '特级', itemGradeCode: '71' }],
};

/** A back office in which some calls fail. */
function backOffice(...failing: string[]) {
  bindPlainSession({ user: { privileges: ['商品档案编辑'] } });
  const steps: string[] = [];
  const saves: GoodsInfoForm[] = [];
  answerWith(({ url, body }) => {
    const step = ['upload', 'saveOrUpdateItem', 'remove', 'queryField'].find((name) => url.includes(name))!;
    steps.push(step);
    if (step === 'saveOrUpdateItem') saves.push(JSON.parse(String(body)));
    if (failing.includes(step)) return { body: { code: 1, msg: '没有保存' } };
    const content = { upload: [picture(3)], queryField: [stored] }[step];
    return { body: { code: 0, content } };
  });
  return { steps, saves };
}

// A browser reads a chosen file by its address.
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
  const { hasPictures, stored: now } = await saveRecord(draft, false);
  expect(second.steps).toEqual(['queryField', 'saveOrUpdateItem', 'remove', 'queryField']);
  expect(second.saves[0]).toMatchObject({ appPosImages: [], posItemGrades: stored.posItemGrades });
  expect(hasPictures).toBe(true);
  // All can be told apart by their numbers from now on.
  expect(now!.images).toMatchObject([{ id: 1 }, { id: 3 }]);
  expect(now!.images.some(({ local, deleted }) => local || deleted)).toBe(false);
  expect(now!.posItemGrades).toEqual(stored.posItemGrades);
});

test('pictures that could not be sent or removed are tried again with the next save', async () => {
  const { steps } = backOffice('upload', 'remove');
  const { hasPictures, stored: now } = await recordSaver()(changed(7), false);
  expect(steps).toContain('saveOrUpdateItem');
  expect(hasPictures).toBe(false);
  expect(now!.images).toContainEqual(taken);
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
