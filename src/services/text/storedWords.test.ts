import { lookupIn, setLookup } from '#/services/text/intl';
import { inWords, wordOptions } from '#/services/text/storedWords';
import en from '#assets/messages/en.json';

test('words of the back office are read in the language of the moment, and sent as they stand', () => {
  expect(inWords('预盘中')).toBe('预盘中');
  setLookup(lookupIn(en));
  expect(wordOptions(['类别盘点', '冷库盘点'])).toEqual([
    { value: '类别盘点', label: 'Categories' },
    { value: '冷库盘点', label: '冷库盘点' },
  ]);
  // Companies make up names, so a word may be any text.
  expect([inWords('预盘中'), inWords('constructor'), inWords(null)]).toEqual(['Counting', 'constructor', '']);
  setLookup(lookupIn());
});
