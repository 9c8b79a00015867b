import { act, screen, waitFor } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import {
  pickCardTypes,
  pickMemberLevels,
  pickPricedGoods,
  pickRetailBranches,
  pickSalesStaff,
  pickSchedules,
} from '#/trade/till/retailPickers';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const HEAD_OFFICE = { branchNum: 99, centerBranchNum: 99 };

test('lists of tills hand back what was ticked, in the form that promotions hold', async () => {
  await renderApp('dealer/home');
  const choose = async (pick: () => Promise<unknown>, ...texts: string[]) => {
    let answered: Promise<unknown>;
    act(() => {
      answered = pick();
    });
    for (const text of texts) await press(text);
    await press('确定');
    return answered!;
  };
  expect(await choose(pickMemberLevels, 'V3|金卡会员', '非会员|散客')).toEqual([
    { value: 33, label: 'V3', name: '金卡会员' },
    { value: -1, label: '非会员', name: '散客' },
  ]);
  expect(await choose(pickCardTypes, '员工卡')).toEqual([{ typeCode: '02', typeName: '员工卡' }]);
  expect(await choose(pickSchedules, '春节档')).toEqual([{ value: 2, label: '春节档' }]);
  expect(await choose(pickSalesStaff, '钱磊')).toMatchObject([{ value: 2, label: '钱磊' }]);
  const value = [{ branch_num: 11, branch_name: '人民路店' }];
  expect(await choose(() => pickRetailBranches({ value }))).toEqual(value);
});

test('one product is picked by a tap or a scan, a graded one by its grade, and costs stay hidden', async () => {
  const backOffice = createBackOffice();
  const [apple] = backOffice.world.goods;
  await renderApp('dealer/home', { backOffice, user: { privileges: ['商品档案进货价格查看'] } });
  const open = () => {
    let picked: ReturnType<typeof pickPricedGoods>;
    act(() => {
      picked = pickPricedGoods(HEAD_OFFICE);
    });
    return () => picked;
  };

  let picked = open();
  await press(apple!.itemName);
  await press('取消');
  expect((await screen.findAllByText('***')).length).toBeGreaterThan(0);
  await scanCode('0000');
  await answer('条码0000无匹配商品');
  backOffice.faults.push({ path: 'findGrade', reply: { code: 1, msg: '服务繁忙' }, times: 1 });
  await press(apple!.itemName);
  await answer('服务繁忙');
  await press(apple!.itemName);
  const [best, second] = apple!.posItemGrades!;
  await press(best!.itemGradeName);
  expect(await picked()).toMatchObject({ goods: { itemNum: apple!.itemNum }, grade: best });

  // Its barcode names the grade.
  picked = open();
  await arriveAt('common/retail/select-promotion-goods');
  await scanCode(second!.itemGradeBarcode!);
  expect(await picked()).toMatchObject({ grade: second });
});

test('many products are chosen by category and by words', async () => {
  const backOffice = createBackOffice();
  const [apple] = backOffice.world.goods;
  const onChange = jest.fn();
  await renderApp('common/retail/select-category-goods', {
    below: ['dealer/home'],
    backOffice,
    params: { branch: HEAD_OFFICE, goods: [], onChange },
  });
  await press(apple!.itemName);
  await waitFor(() => expect(onChange).toHaveBeenCalledTimes(1));
  expect(onChange.mock.lastCall![0].map(({ itemGradeNum }: { itemGradeNum: number }) => itemGradeNum)).toEqual([
    10, 11,
  ]);

  await user.click(screen.getByRole('button', { name: '搜索' }));
  await arriveAt('common/retail/select-category-goods-search');
  await screen.findByText('已选2个分级');
  await press(`标准售价：¥${apple!.itemBranchSalePrice!.toFixed(2)}`);
  expect(onChange.mock.lastCall![0]).toMatchObject([{ itemGradeNum: 11 }]);
  act(() => navigationRef.goBack());
  await arriveAt('common/retail/select-category-goods');
  await press('清单');
  await arriveAt('dealer/home');
  expect(onChange.mock.lastCall![0]).toHaveLength(1);
});
