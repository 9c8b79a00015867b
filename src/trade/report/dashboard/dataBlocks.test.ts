import { saveDashboard } from '#/trade/report/dashboard/dashboardService';
import {
  type DataBlockForm,
  getDataBlockBranchDateSummary,
  getDataBlockDateSummary,
  getDataBlockSummary,
} from '#/trade/report/dashboard/dataBlocks';
import { dataBlockMap, dataBlocks, initDataBlocks, itemDataBlocks } from '#/trade/report/dashboard/grantedBlocks';
import { answerWith, bindPlainSession } from '#test/wire';

const form: DataBlockForm = {
  branchNums: '1,2',
  dateFrom: '2026-05-08',
  dateTo: '2026-05-14',
  dateRange: '周',
  queryMonth: true,
  dataBlockKey: 1,
};

test('only granted blocks are known, whatever the order they come in', () => {
  bindPlainSession({ unionUser: { auth: { VIO: new Set(['r/a', 'r/b', 'r/d']) } } });
  const block = (dataBlockKey: number, privilegeResourceName?: string, parent?: number, supportItems?: boolean) => ({
    dataBlockKey,
    dataBlockName: privilegeResourceName ?? '',
    dataBlockParentKey: parent,
    supportItems,
    privilegeResourceName,
  });
  initDataBlocks([block(2, 'b', 1), block(1, 'a'), block(3, 'c', undefined, true), block(4, 'd', 3), block(5)]);
  expect([...dataBlockMap.keys()]).toEqual([2, 1, 4]);
  expect(dataBlocks.map(({ id, children }) => [id, children?.map((child) => child.id)])).toEqual([[1, [2]]]);
  expect([itemDataBlocks, dataBlockMap.get(4)?.parent]).toEqual([[], undefined]);

  const held = dataBlocks;
  initDataBlocks([]);
  expect([held, dataBlockMap.size]).toEqual([[], 0]);
});

test('whole numbers come first, and an absent figure is 0', async () => {
  answerWith(() => ({
    body: {
      code: 0,
      content: [
        { dataBlockKey: 1, dataBlockIntValue: 0, dataBlockValue: 12.5 },
        { dataBlockKey: 2, dataBlockIntValue: 12, dataBlockValue: 1, dataBlockCompareValue: 3 },
      ],
    },
  }));
  expect(await getDataBlockSummary(form)).toEqual([
    { id: 1, value: 12.5, prevValue: 0 },
    { id: 2, value: 12, prevValue: 3 },
  ]);
});

test('a day is asked by the hour, a week by the day and laid over the week before', async () => {
  const requests = answerWith(({ body }) => ({
    body: {
      code: 0,
      content: String(body).includes(encodeURIComponent('小时'))
        ? [{ date: 9, dataBlockIntValue: 4, dataBlockCompareIntValue: 2 }]
        : [
            { date: 20260501, dataBlockCompareIntValue: 5 },
            { date: 20260508, dataBlockIntValue: 7 },
            { date: 20260509, dataBlockIntValue: 8 },
          ],
    },
  }));
  expect(await getDataBlockDateSummary({ ...form, dateRange: '天' })).toEqual([{ date: 9, value: 4, prevValue: 2 }]);
  expect(await getDataBlockDateSummary(form)).toEqual([
    { date: '05-08', value: 7, prevValue: 5 },
    { date: '05-09', value: 8, prevValue: 0 },
  ]);
  expect(requests).toHaveLength(2);
});

test('regions count up their branches, and a branch of an unknown region is shown too', async () => {
  answerWith(() => ({
    body: {
      code: 0,
      content: [
        { branchRegionNum: 1, branchRegionName: '华东', dataBlockIntValue: 999 },
        { branchNum: 1, branchName: '一店', branchRegionNum: 1, date: 20260509, dataBlockIntValue: 3 },
        { branchNum: 2, branchName: '二店', branchRegionNum: 1, date: 20260509, dataBlockIntValue: 4 },
        { branchNum: 2, branchName: '二店', branchRegionNum: 1, date: 20260508, dataBlockValue: 1.5 },
        { branchNum: 3, branchName: '三店', branchRegionNum: 8, date: 20260508, dataBlockIntValue: 6 },
      ],
    },
  }));
  const { rows, cols } = await getDataBlockBranchDateSummary(form);
  expect(cols).toEqual([20260508, 20260509]);
  expect(rows).toMatchObject([
    { name: '华东', value: [1.5, 7], summary: 8.5 },
    { name: '三店', value: [6, 0], summary: 6 },
  ]);
  expect(rows[0]!.children.map(({ name, value }) => [name, value])).toEqual([
    ['一店', [0, 3]],
    ['二店', [1.5, 4]],
  ]);
});

test('averages of regions and periods count by their customers', async () => {
  const granted = { privilegeResourceName: 'seen' };
  bindPlainSession({ unionUser: { auth: { VIO: new Set(['r/seen']) } } });
  initDataBlocks([
    { dataBlockKey: 3, dataBlockName: '客单量', ...granted },
    { dataBlockKey: 23, dataBlockName: '客单价', ...granted },
  ]);
  const counts = [1, 3, 4];
  const prices = [50, 30, 40];
  const place = (i: number) => ({ branchNum: i ? 2 : 1, branchRegionNum: 1, date: i > 1 ? 20260509 : 20260508 });
  answerWith(({ body }) => ({
    body: {
      code: 0,
      content: [
        { branchRegionNum: 1, branchRegionName: '华东' },
        ...(String(body).includes('dataBlockKey=23') ? prices : counts).map((dataBlockValue, i) => ({
          ...place(i),
          dataBlockValue,
        })),
      ],
    },
  }));
  const ask = async () => (await getDataBlockBranchDateSummary({ ...form, dataBlockKey: 23 })).rows[0];
  expect(await ask()).toMatchObject({ value: [35, 40], summary: 37.5 });
  initDataBlocks([{ dataBlockKey: 23, dataBlockName: '客单价', ...granted }]);
  expect((await ask())!.summary).toBeUndefined();
});

test('the stock of a period is that of its last day', async () => {
  bindPlainSession({ unionUser: { auth: { VIO: new Set(['r/seen']) } } });
  initDataBlocks([{ dataBlockKey: 27, dataBlockName: '库存金额', privilegeResourceName: 'seen' }]);
  const onDay = (branchNum: number, date: number, dataBlockValue: number) => ({
    ...{ branchNum, branchRegionNum: 1 },
    ...{ date, dataBlockValue },
  });
  const stock = [onDay(1, 20260508, 50), onDay(1, 20260509, 40), onDay(2, 20260508, 7), onDay(2, 20260509, 8)];
  answerWith(() => ({ body: { code: 0, content: [{ branchRegionNum: 1 }, ...stock] } }));
  const { rows } = await getDataBlockBranchDateSummary({ ...form, dataBlockKey: 27 });
  expect(rows).toMatchObject([{ value: [57, 48], summary: 48, children: [{ summary: 40 }, { summary: 8 }] }]);
});

test('an average that nobody knows is unknown for a single day too', async () => {
  const rate = { dataBlockKey: 7, dataBlockName: '连带率', privilegeResourceName: 'seen' };
  bindPlainSession({ unionUser: { auth: { VIO: new Set(['r/seen']) } } });
  initDataBlocks([rate]);
  const ofBranch = (branchNum: number) => ({
    branchNum,
    branchRegionNum: 2,
    date: 20260508,
    dataBlockValue: branchNum,
  });
  const regions = [{ branchRegionNum: 1 }, { branchRegionNum: 2, parentRegionNum: 1 }];
  answerWith(() => ({ body: { code: 0, content: [...regions, ofBranch(3), ofBranch(4)] } }));
  const { rows } = await getDataBlockBranchDateSummary({ ...form, dataBlockKey: 7 });
  expect([rows[0]!, rows[0]!.children[0]!].map(({ value, summary }) => [...value, summary])).toEqual([
    [undefined, undefined],
    [undefined, undefined],
  ]);
});

test('nothing is asked about no branches', async () => {
  const requests = answerWith(() => ({ body: { code: 0, content: [{ dataBlockKey: 1, dataBlockIntValue: 7 }] } }));
  const nowhere = { ...form, branchNums: '' };
  expect([await getDataBlockSummary(nowhere), (await getDataBlockBranchDateSummary(nowhere)).rows]).toEqual([[], []]);
  expect(requests).toEqual([]);
});

test('a new dashboard is sent without a number', async () => {
  bindPlainSession({ unionUser: { auth: { VIO: new Set(['r/Tamblo零售APP/仪表盘/编辑']) } } });
  const requests = answerWith(() => ({ body: { code: 0 } }));
  const dashboard = { dashboardId: 0, dashboardName: '新' };
  await saveDashboard(dashboard);
  expect(requests[0]!.body).toBe('{"dashboardName":"新"}');
  expect(dashboard.dashboardId).toBe(0);
});
