import { goodsDraftOf, recordOf } from '#/trade/goods/record/goodsDraft';
import { saveRecord } from '#/trade/goods/record/saveRecord';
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
  return { ...draft, images: [kept!, { ...removed!, deleted: true }, taken] };
}

/** A back office in which some calls fail. */
function backOffice(...failing: string[]) {
  bindPlainSession();
  const steps: string[] = [];
  answerWith(({ url }) => {
    const step = ['upload', 'saveOrUpdateItem', 'remove', 'queryField'].find((name) => url.includes(name))!;
    steps.push(step);
    if (failing.includes(step)) return { body: { code: 1, msg: '没有保存' } };
    const content = { upload: [picture(3)], queryField: [{ itemNum: 7, posImageDTOS: [picture(1), picture(3)] }] }[
      step
    ];
    return { body: { code: 0, content } };
  });
  return steps;
}

// A browser reads a chosen file by its address.
beforeAll(() => Object.assign(globalThis, { fetch: async () => ({ blob: async () => new Blob(['picture']) }) }));
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}));

test('a save that fails removes no picture, and the next one sends the new ones again', async () => {
  const draft = changed(7);
  const first = backOffice('saveOrUpdateItem');
  await expect(saveRecord(draft, false)).rejects.toThrow('没有保存');
  expect(first).toEqual(['upload', 'saveOrUpdateItem']);

  const second = backOffice();
  const { hasPictures, pictures } = await saveRecord(draft, false);
  expect(second).toEqual(['upload', 'saveOrUpdateItem', 'remove', 'queryField']);
  expect(hasPictures).toBe(true);
  // Both can be removed by their numbers from now on.
  expect(pictures!.images).toMatchObject([{ id: 1 }, { id: 3 }]);
  expect(pictures!.images.some(({ local, deleted }) => local || deleted)).toBe(false);
});

test('pictures that could not be sent or removed are tried again with the next save', async () => {
  const steps = backOffice('upload', 'remove');
  const { hasPictures, pictures } = await saveRecord(changed(7), false);
  expect(steps).toContain('saveOrUpdateItem');
  expect(hasPictures).toBe(false);
  expect(pictures!.images).toContainEqual(taken);
});

test('a copy leaves the pictures of its source alone', async () => {
  const steps = backOffice();
  const copy = changed(0);
  await saveRecord(copy, false);
  expect(steps).toEqual(['upload', 'saveOrUpdateItem']);
  expect(recordOf(copy, [], false).posImageDTOS).toEqual([picture(1)]);
});
