import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import dayjs from 'dayjs';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { LotPicker } from '#/components/picker/LotPicker';
import { answerWith, bindPlainSession } from '#test/wire';

const [onChangeItem, onChange] = [jest.fn(), jest.fn()];
beforeEach(() => {
  jest.clearAllMocks();
  bindPlainSession();
});

const draw = (lots: object[] | 'failed', props = {}) => {
  answerWith(() => (lots === 'failed' ? { status: 500 } : { body: { code: 0, content: lots } }));
  render(
    <>
      <LotPicker value="L1" itemNum={7} storehouseNum={3} onChange={onChange} {...props} />
      <OverlayHost />
    </>,
  );
};
const choose = async (label: string) => {
  await userEvent.click(screen.getByRole('button', { name: /批次/ }));
  await userEvent.click(await screen.findByRole('button', { name: label }));
};

const lots = [
  { itemNum: 7, lotNumber: 'L1', lotAmount: 5 },
  { itemNum: 7, lotNumber: 'L2', lotAmount: 0 },
];

test('only another lot is reported, and to the fuller of two listeners', async () => {
  draw(lots, { onChangeItem });
  await choose('L1');
  await choose('取消');
  expect(onChangeItem).not.toHaveBeenCalled();
  await choose('L2(无库存)');
  expect([onChangeItem.mock.calls, onChange.mock.calls]).toEqual([[[lots[1]]], []]);
});

test('goods without lots start one named after the day', async () => {
  draw([], { scanMode: true });
  const today = dayjs().format('YYYYMMDD');
  await choose(`${today}(无库存)`);
  expect(onChange).toHaveBeenCalledWith(today, 0);
});

test('lots that can’t be read are told, as the goods aren’t added without one', async () => {
  draw('failed');
  await userEvent.click(screen.getByRole('button', { name: /批次/ }));
  await screen.findByRole('alertdialog', { name: /^提示/ });
});

test('a lot that is settled is only shown', () => {
  draw(lots, { disabled: true });
  expect(screen.getByText('L1')).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});
