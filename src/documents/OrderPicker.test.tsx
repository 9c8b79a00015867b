import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { OrderPicker } from '#/documents/OrderPicker';

const orders = [
  { id: 'A1', open: 250 },
  { id: 'A2', open: 0.1 },
  { id: 'B1', open: 0.2 },
];

test('orders are handed back as they are now, and all are all, whatever the search shows', async () => {
  const user = userEvent.setup();
  const onSubmit = jest.fn();
  render(
    <>
      <OrderPicker
        load={async () => orders}
        // A colleague has paid 150 of it since it was chosen.
        chosen={[{ id: 'A1', open: 400 }]}
        numberOf={({ id }) => id}
        amountOf={({ open }) => open}
        facts={() => []}
        placeholder="单号"
        onSubmit={onSubmit}
      />
      <OverlayHost />
    </>,
  );
  await screen.findByText('¥250.00');
  await user.type(screen.getByRole('textbox'), 'B');
  await waitFor(() => expect(screen.queryByText('A2')).toBeNull());
  await user.click(await screen.findByText('全选'));
  await screen.findByText('¥250.30');
  await user.click(screen.getByText('确定'));
  expect(onSubmit).toHaveBeenCalledWith(orders, 250.3);
});
