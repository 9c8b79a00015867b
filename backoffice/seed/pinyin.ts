/** For each initial the first character that sorts under it. */
const FIRST = '阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他屲夕丫帀';
const INITIALS = 'ABCDEFGHJKLMNOPQRSTWXYZ';
const { compare } = new Intl.Collator('zh-CN-u-co-pinyin');

/** The mnemonic code that shops search by: 红富士苹果 is HFSPG. Other letters and digits stay. */
export const pinyinInitials = (text: string): string =>
  [...text]
    .map((character) => {
      if (!/[\u4e00-\u9fff]/.test(character)) return /\w/.test(character) ? character.toUpperCase() : '';
      const next = [...FIRST].findIndex((first) => compare(first, character) > 0);
      return INITIALS.at(next === -1 ? -1 : next - 1);
    })
    .join('');
