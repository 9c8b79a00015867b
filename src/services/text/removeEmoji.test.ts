import { removeEmoji } from '#/services/text/removeEmoji';

test.each([
  ['鲜奶，5升（特价）!', '鲜奶，5升（特价）!'],
  ['©鲜❤奶😀㊗', '鲜奶'],
  // The white star lies just between two ranges.
  ['a☆b★🀀🛒c', 'a☆bc'],
])('removes pictographs from %s', (text, expected) => {
  expect(removeEmoji(text)).toBe(expected);
});
