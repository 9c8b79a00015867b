import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';

const goods = (itemNum: number, itemName: string) => ({ itemNum, itemName, itemCode: '', itemUnit: '个' });

test('the answer for an earlier product renews its row and leaves the opened one; a chosen grade stays', () => {
  const { reducer, actions } = goodsSearchSlice;
  const grade = { itemGradeNum: 5, itemGradeName: '特级', itemGradeCode: '25' };
  const opened = { ...goods(2, '梨'), posItemGrades: [grade] };
  const late = reducer(
    { list: [goods(1, '苹果'), opened], search: [], item: opened },
    actions.setItem(goods(1, '红苹果')),
  );
  expect(late).toMatchObject({ item: opened, list: [{ itemName: '红苹果' }, opened] });
  expect(reducer(late, actions.setItem(goods(2, '香梨'))).item).toMatchObject({
    itemName: '香梨',
    posItemGrades: [grade],
  });
});
