import { render } from '@testing-library/react';
import { LockCenter } from '#/components/session/LockCenter';
import { unlockCenterOrder } from '#/services/documents/locks';

jest.mock('#/services/documents/locks', () => ({ unlockCenterOrder: jest.fn(async () => {}) }));

test('the lock of the document that was opened is given back when the screen closes', () => {
  const { rerender, unmount } = render(<LockCenter id="PD1,PD2" type="盘点单" />);
  rerender(<LockCenter id="PD3" type="盘点单" />);
  expect(unlockCenterOrder).not.toHaveBeenCalled();
  unmount();
  expect(jest.mocked(unlockCenterOrder).mock.calls).toEqual([['PD1,PD2', '盘点单']]);
});
