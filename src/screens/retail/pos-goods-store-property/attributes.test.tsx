import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a branch sets how it sells a product, and the list is renewed', async () => {
  const backOffice = createBackOffice();
  await renderApp('retail/pos-goods-store-property/goods', { backOffice, user: { branchNum: 11 } });
  expect(await screen.findByText('商品代码：10011')).toBeTruthy();
  await press('红富士苹果70#(特级)');
  await arriveAt('retail/pos-goods-store-property/edit');
  await press('允许前台销售');
  await press('否');
  await press('确定');
  // Another user removes the goods from the assortment.
  const { kept, goods } = backOffice.world;
  const grade = goods.flatMap(({ itemNum, posItemGrades = [] }) =>
    posItemGrades.flatMap(({ itemGradeName, itemGradeNum }) =>
      itemGradeName === '红富士苹果70#(特级)' ? `${itemNum}/${itemGradeNum}` : [],
    ),
  );
  kept.set(`itemAttribute/11/${grade}`, { storeMatrixManage: false });
  await press('保存');
  backOffice.faults.push({ path: 'updateattribute', drop: 'reply', times: 1 });
  await answer('确认保存商品属性吗?');
  await answer(/网络连接异常/);
  expect(screen.getAllByText('否').length).toBeGreaterThan(0);
  await press('保存');
  await answer('确认保存商品属性吗?');
  await arriveAt('retail/pos-goods-store-property/goods');
  const sent = backOffice.requests.findLast(({ path }) => path.endsWith('updateattribute'))!.body;
  expect(sent).toMatchObject({ storeMatrixManage: false, storeMatrixSaleFlag: false, storeMatrixPosDiscount: null });
  expect(sent).not.toHaveProperty('posVariant');
  await waitFor(() => expect(backOffice.requests.at(-1)!.path).toMatch(/pageattribute$/));
});
