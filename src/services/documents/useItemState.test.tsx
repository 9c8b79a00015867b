import type { Store } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useLineEdit } from '#/services/documents/useItemState';
import type { OrderLine } from '#/services/goods/records';
import { settingSlice } from '#/services/session/setting';
import { bindPlainSession } from '#test/wire';

const cheese = {
  ...{ itemNum: 1, itemName: '奶酪', itemUnit: '公斤', itemAssistUnit: '块', itemUseUnit: '块', itemUseRate: 24 },
  ...{ itemUseQty: 0, itemQty: 0, itemPrice: 3, itemUsePrice: 72 },
} as OrderLine;

test('what was weighed before its pieces were counted keeps its weight, however many they are', () => {
  const setting = { ...settingSlice.initialState, enableAssistUnit: true };
  const store = bindPlainSession({ setting }) as unknown as Store;
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { result } = renderHook(() => useLineEdit(cheese, { kind: 'receipt' }), { wrapper });
  act(() => result.current.scale.onChange(2.4));
  // A field reports each digit.
  for (const pieces of [1, 12]) act(() => result.current.change.useQty(pieces));
  expect(result.current.line).toMatchObject({ itemUseQty: 12, itemQty: 2.4, itemUseRate: 0.2, itemMoney: 7.2 });
});
