import { getSession } from '#/services/session/session';
import { getNewGoodsApplications, saveNewGoodsApplication } from '#/trade/goods/application/applyGoodsService';
import { saveApplication } from '#/trade/goods/application/saveApplication';
import { openBackOffice } from '#test/tradeOffice';
import { answerWith, bindPlainSession } from '#test/wire';

const picture = { url: 'data:image/png;base64,AA==', deleted: false, local: { name: 'a.png', mime: 'image/png' } };
const application = {
  applyPositemFid: 'AP1',
  applyPositemCreator: '小林',
  applyPositemCreateTime: '',
  branchNum: 11,
  branchName: '人民路店',
  state: { stateCode: 1, stateName: '制单' },
  posItemV2DTO: { itemName: '香梨' },
};

// Browsers read a chosen file through `fetch`.
beforeAll(() =>
  Object.assign(globalThis, { fetch: async () => ({ ok: true, blob: async () => new Blob(['picture']) }) }),
);

test('a new picture stays when its application is saved again, as after an approval that was refused', async () => {
  bindPlainSession();
  let stored = [1, 2];
  answerWith(({ url, body }) => {
    if (url.includes('systemImageUploads')) stored.push(3);
    if (url.includes('updateRef')) {
      const { ossFids } = JSON.parse(String(body));
      stored = stored.filter((id) => ossFids.includes(id));
    }
    const found = stored.map((id) => ({ systemImageId: id, systemImageUrl: '' }));
    const content = url.includes('systemImage/find') ? found : url.includes('saveOrUpdate') ? application : [3];
    return { body: { code: 0, content } };
  });
  const images = [{ id: 1, url: '', deleted: true }, { id: 2, url: '', deleted: false }, picture];
  for (const _ of [1, 2]) {
    expect(await saveApplication(application, images, getSession().user)).toMatchObject({ hasPictures: true });
    expect(stored).toEqual([2, 3]);
  }
});

test.each([
  [false, true],
  [true, false],
])('when pictures cannot be read, they are missing only if one was changed: %s', async (deleted, hasPictures) => {
  bindPlainSession();
  answerWith(({ url }) => ({
    body: url.includes('systemImage/find') ? { code: 1 } : { code: 0, content: application },
  }));
  const images = [{ id: 2, url: '', deleted }];
  expect(await saveApplication(application, images, getSession().user)).toMatchObject({ hasPictures });
});

test('an application whose reply was lost before midnight is gone on with the next day', async () => {
  jest.useFakeTimers({ now: new Date('2026-12-24 23:59'), doNotFake: ['setTimeout', 'setImmediate', 'nextTick'] });
  const office = openBackOffice();
  const { branchNum, userName } = getSession().user;
  const order = { ...application, applyPositemFid: undefined, branchNum, applyPositemCreator: userName };
  const save = () => saveNewGoodsApplication({ ...order, posItemV2DTO: { itemName: '半夜的梨' } });
  office.faults.push({ path: 'saveOrUpdate', drop: 'reply', times: 1 });
  await expect(save()).rejects.toThrow();
  jest.setSystemTime(new Date('2026-12-25 00:10'));
  const { applyPositemFid } = await save();
  const query = { dateFrom: '2026-12-24', dateTo: '2026-12-26', state: 1, branchNums: String(branchNum) };
  const made = (await getNewGoodsApplications(query)).filter(
    ({ posItemV2DTO }) => posItemV2DTO.itemName === '半夜的梨',
  );
  expect(made).toMatchObject([{ applyPositemFid }]);
  jest.useRealTimers();
});
