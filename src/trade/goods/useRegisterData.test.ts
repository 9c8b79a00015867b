import { act, renderHook } from '@testing-library/react';
import { useState } from 'react';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import { archivePrices } from '#/trade/goods/record/goodsPrices';
import { useRegisterData } from '#/trade/goods/useRegisterData';

const { regular, cost } = archivePrices('itemCostPrice');
const milk = { itemName: '鲜牛奶', itemSpec: '950ml', itemRegularPrice: 20 };
const typed = (change: Partial<GoodsDraft>) => (held: GoodsDraft) => ({ ...held, ...change });

/** An answer of the register, or something that the user types. */
type Event = Partial<typeof milk> | ((held: GoodsDraft) => GoodsDraft);

test.each<[string, Event[], Partial<GoodsDraft>]>([
  ['all that is known', [milk], { ...milk, profit: 100 }],
  ['nothing of the goods before', [milk, { itemName: '苹果' }], { itemName: '苹果', itemSpec: '1kg', profit: 0 }],
  ['nothing for an unknown barcode', [milk, {}], { itemName: '', itemSpec: '1kg', itemRegularPrice: undefined }],
  ['the same twice', [milk, milk, {}], { itemName: '', itemSpec: '1kg', itemRegularPrice: undefined }],
  ['a typed price', [milk, (held) => typed(regular(held, 16))(held), {}], { itemRegularPrice: 16, profit: 100 }],
  ['a typed name', [milk, typed({ itemName: '苹果' }), {}], { itemName: '苹果', itemSpec: '1kg' }],
  ['a profit rate of the price', [milk, (held) => typed(cost(held, 10))(held), {}], { itemCostPrice: 10, profit: 0 }],
])('new goods have %s after their barcodes were scanned', (_, events, expected) => {
  const { result } = renderHook(() => {
    const [draft, setDraft] = useState({ itemName: '', itemSpec: '1kg', profit: 0 } as GoodsDraft);
    const fillIn = useRegisterData(draft, setDraft, {
      read: ({ itemName, itemSpec, itemRegularPrice }) => ({ itemName, itemSpec, itemRegularPrice }),
      follow: { itemRegularPrice: regular },
    });
    return { draft, setDraft, fillIn };
  });
  for (const event of events)
    act(() => (typeof event === 'function' ? result.current.setDraft(event) : result.current.fillIn(event)));
  expect(result.current.draft).toMatchObject(expected);
});
