import { fireEvent, screen, waitFor } from '@testing-library/react';
import { openedValues } from '#/trade/goods/company/editorValues';
import { companyProduct, companyUnits } from '#backoffice/areas/companyGoods';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const UNITS = 'setting-center/new-goods-info/other-units';
const made = [
  { id: 91, unit_code: '91', unit_name: '托', convert_rate: 40, convert_type: 'FIXED' },
  { id: 92, unit_code: '92', unit_name: '斤', convert_rate: 2, convert_type: 'FLOATING' },
] as const;
const state = { setting: { enableAssistUnit: true, enableAssistQty: true } };

async function open(changes: object = {}) {
  const backOffice = createBackOffice();
  companyUnits(backOffice.world).unshift(...made.map((unit) => ({ ...unit, unit_group_name: '系统默认组' })));
  const rice = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('东北大米'))!;
  const item = { ...openedValues(companyProduct(backOffice.world, rice.itemNum)), ...changes };
  const onChange = jest.fn();
  await renderApp(UNITS, { backOffice, state, params: { item, onChange }, below: ['vio/goods-info/search'] });
  await screen.findByText('辅助单位');
  return { item, onChange };
}

test.each(['取消', '确认'])('a first assist unit clears the wholesale specs: %s', async (choice) => {
  const { item, onChange } = await open();
  await press('库存单位');
  await press('91 | 托');
  await screen.findByText('托');
  await press('辅助单位');
  await press('92 | 斤');
  await screen.findByText('斤');
  await pressButton('完成');
  await answer('变更辅助单位将会自动清空所有批发规格，确认修改？', choice);
  await waitFor(() => expect(onChange).toHaveBeenCalled());
  const [changed] = onChange.mock.calls[0];
  if (choice === '取消') expect(changed).toEqual({ ...item, item_inventory_unit: '托', item_inventory_rate: 40 });
  else {
    expect(changed).toMatchObject({ item_assist_unit: '斤', item_inventory_unit: '袋', item_purchase_rate: 1 });
    expect(changed.item_spec_list).toMatchObject([
      { main_spec_flag: true },
      { spec_unit_name: '斤', convert_rate: 2, scene_list: ['WHOLESALE'] },
    ]);
  }
});

test('another rate of the assist unit also applies to its wholesale spec', async () => {
  const spec = { spec_name: '斤装', spec_unit_name: '斤', convert_rate: 2, scene_list: ['WHOLESALE'] };
  const { onChange } = await open({ item_assist_unit: '斤', item_assist_rate: 2, item_spec_list: [spec] });
  fireEvent.change(screen.getAllByLabelText('换算率').at(-1)!, { target: { value: '3' } });
  await pressButton('完成');
  await waitFor(() => expect(onChange).toHaveBeenCalled());
  const [changed] = onChange.mock.calls[0];
  expect(changed).toMatchObject({ item_assist_rate: 3, item_spec_list: [{ ...spec, convert_rate: 3 }] });
});

test('the barcode of a box counts as many pieces as the box holds by now', async () => {
  const box = { item_bar_code: '6977777777770', item_bar_unit: '箱', item_bar_rate: 4 };
  const { onChange } = await open({ item_purchase_unit: '箱', item_purchase_rate: 4, item_bars: [box] });
  fireEvent.change(screen.getAllByLabelText('换算率')[0]!, { target: { value: '6' } });
  await pressButton('完成');
  await waitFor(() => expect(onChange).toHaveBeenCalled());
  expect(onChange.mock.calls[0][0].item_bars).toEqual([{ ...box, item_bar_rate: 6 }]);
});

test('units of one name count alike', async () => {
  const { onChange } = await open({ item_purchase_unit: '袋', item_purchase_rate: 12 });
  await pressButton('完成');
  await answer('采购单位和基本单位换算率不一致');
  expect(onChange).not.toHaveBeenCalled();
});
