import { byKey, changesIn, layOver } from '#/services/documents/changes';

interface Goods {
  name: string;
  price?: number;
  param?: { days: number; hours: number };
  units: { id: number; rate: number; code?: string }[];
}

const opened: Goods = {
  name: '苹果',
  price: 5,
  param: { days: 1, hours: 2 },
  units: [
    { id: 1, rate: 1 },
    { id: 2, rate: 10 },
    { id: 3, rate: 20 },
  ],
};
const parts = { param: layOver, units: byKey(({ id }: Goods['units'][number]) => id) };
const saved = (held: Partial<Goods>, now: Partial<Goods>) =>
  layOver({ opened, held: { ...opened, ...held }, now: { ...opened, ...now } }, parts);

test.each<[string, Partial<Goods>, Partial<Goods>, Partial<Goods>]>([
  ['another field', { price: 6 }, { name: '红苹果' }, { price: 6, name: '红苹果' }],
  ['the same field', { price: 6 }, { price: 7 }, { price: 6 }],
  ['a field that was emptied here', { price: undefined }, { price: 7 }, { price: undefined }],
  ['nothing was changed here', { units: [...opened.units] }, { price: 7, units: [] }, { price: 7, units: [] }],
  ['a part', { param: { days: 1, hours: 3 } }, { param: { days: 4, hours: 2 } }, { param: { days: 4, hours: 3 } }],
  ['a part that is gone', { param: { days: 1, hours: 3 } }, { param: undefined }, { param: { days: 1, hours: 3 } }],
  [
    'lines that were changed, added and removed',
    {
      units: [
        { id: 6, rate: 60 },
        { id: 1, rate: 1 },
        { id: 2, rate: 12 },
        { id: 5, rate: 50 },
      ],
    },
    {
      units: [
        { id: 4, rate: 40 },
        { id: 2, rate: 10, code: 'B' },
        { id: 3, rate: 20 },
      ],
    },
    {
      units: [
        { id: 6, rate: 60 },
        { id: 4, rate: 40 },
        { id: 2, rate: 12, code: 'B' },
        { id: 5, rate: 50 },
      ],
    },
  ],
])('what others have changed stays: %s', (_, held, now, expected) => {
  expect(saved(held, now)).toEqual({ ...opened, ...now, ...expected });
});

test('what was changed here and is so already is no change any more', () => {
  const changes = changesIn(opened, { ...opened, name: '梨', price: 6 });
  expect(changesIn({ ...opened, name: '梨' }, changes)).toEqual({ price: 6 });
});
