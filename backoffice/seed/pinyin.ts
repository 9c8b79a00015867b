/** The first character for each initial, by pinyin. */
const FIRST = '阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他屲夕丫帀';
const INITIALS = 'ABCDEFGHJKLMNOPQRSTWXYZ';
const { compare } = new Intl.Collator('zh-CN-u-co-pinyin');

/** Returns the mnemonic code by which shops search: 红富士苹果 is HFSPG. Other letters and digits stay. */
export const pinyinInitials = (text: string): string =>
  [...text]
    .map((character) => {
      if (!/[\u4e00-\u9fff]/.test(character)) return /\w/.test(character) ? character.toUpperCase() : '';
      const next = [...FIRST].findIndex((first) => compare(first, character) > 0);
      return INITIALS.at(next === -1 ? -1 : next - 1);
    })
    .join('');
