import { Stopped } from '#/components/overlay/ask';
import { confirmKnowing } from '#/documents/auditQuestion';
import { type Joining, joinChanges } from '#/documents/readAgain';
import { byValue, layOver } from '#/services/documents/changes';

jest.mock('#/documents/auditQuestion', () => ({ confirmKnowing: jest.fn() }));

interface Offer {
  name: string;
  price?: number;
  from: string;
  to: string;
  shops: string[];
  /** Follows from the price. */
  rate: number;
}
const opened: Offer = { name: '苹果', price: 5, from: '9:00', to: '12:00', shops: ['东'], rate: 0.2 };
const joining: Joining<Offer> = {
  lay: (moments) => layOver(moments, { shops: byValue }, [['from', 'to']]),
  facts: ({ name, price, from, to, shops }) => [
    ['名称', name],
    ['售价', price],
    ['开始', from],
    ['结束', to],
    ['门店', shops.join('、')],
  ],
};
const join = (mine: Partial<Offer>, theirs: Partial<Offer>, before = { ...opened }) =>
  joinChanges({ opened: before, held: { ...before, ...mine }, now: { ...before, ...theirs } }, joining);
const asked = () => jest.mocked(confirmKnowing).mock.calls.map(([, known]) => known?.facts);

beforeEach(() => jest.mocked(confirmKnowing).mockReset().mockResolvedValue(true));

test.each<[string, Partial<Offer>, Partial<Offer>, string[]]>([
  ['the same price', { price: 6 }, { price: 7 }, ['售价：现为7，保留您的修改则为6']],
  ['a price that was emptied', { price: undefined }, { price: 7 }, ['售价：现为7，保留您的修改则为--']],
  [
    'what belongs together',
    { from: '10:00' },
    { to: '11:00' },
    ['开始：现为9:00，保留您的修改则为10:00', '结束：现为11:00，保留您的修改则为12:00'],
  ],
  ['other fields', { price: 6 }, { name: '红苹果' }, []],
  ['the same in the same way', { price: 6 }, { price: 6 }, []],
  ['a list, to which both have added', { shops: ['东', '南'] }, { shops: ['东', '北'] }, []],
  ['what nobody reads', { price: 6, rate: 0.3 }, { rate: 0.1 }, []],
])('two users change %s', async (_, mine, theirs, lines) => {
  await join(mine, theirs);
  expect(asked()).toEqual(lines.length ? [lines] : []);
});

test('a no sends nothing', async () => {
  jest.mocked(confirmKnowing).mockResolvedValue(false);
  await expect(join({ price: 6 }, { price: 7 })).rejects.toBeInstanceOf(Stopped);
});

test('after a save that has failed only news is asked about', async () => {
  const before = { ...opened };
  await join({ price: 6 }, { price: 7 }, before);
  // The first save hasn't arrived; then it has, and another price was typed since.
  await join({ price: 6 }, { price: 7 }, before);
  await join({ price: 8 }, { price: 6 }, before);
  expect(asked()).toHaveLength(1);
  await join({ price: 8 }, { price: 9 }, before);
  expect(asked().at(-1)).toEqual(['售价：现为9，保留您的修改则为8']);
  // A colleague's change that was only sent back isn't one of this user's.
  await join({ price: 8 }, { name: '红苹果' }, before);
  await join({ price: 8, name: '青苹果' }, { name: '红苹果' }, before);
  expect(asked().at(-1)).toEqual(['名称：现为红苹果，保留您的修改则为青苹果']);
});

test('what was changed back after a save without a reply is saved, as often as it takes', async () => {
  const before = { ...opened };
  await join({ price: 6 }, {}, before);
  for (const _ of ['a press that does not arrive', 'the next one'])
    expect(await join({}, { price: 6 }, before)).toMatchObject({ price: 5 });
  expect(asked()).toEqual([]);
  await join({}, { price: 7 }, before);
  expect(asked()).toEqual([['售价：现为7，保留您的修改则为5']]);
});

test('what was changed back stays as others have made it since', async () => {
  const before = { ...opened };
  await join({ price: 6 }, {}, before);
  expect(await join({}, { price: 7 }, before)).toMatchObject({ price: 7 });
  expect(asked()).toEqual([]);
});

test('who works alone is asked nothing and gets what was typed last, whichever requests and replies are lost', async () => {
  const typed: Partial<Offer>[] = [{}, { price: 6, from: '10:00', shops: ['东', '南'] }, { price: 7, shops: ['西'] }];
  const tries = typed.flatMap((mine) => [true, false].map((arrives) => ({ mine, arrives })));
  for (const first of tries)
    for (const second of tries)
      for (const last of typed) {
        const before = { ...opened };
        let stored = { ...opened };
        for (const { mine, arrives } of [first, second, { mine: last, arrives: true }]) {
          const sent = await join(mine, stored, before);
          if (arrives) stored = sent;
        }
        expect([first, second, stored]).toEqual([first, second, { ...opened, ...last }]);
      }
  expect(asked()).toEqual([]);
});
