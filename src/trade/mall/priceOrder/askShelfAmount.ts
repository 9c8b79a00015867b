import { askText } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/**
 * Asks for the stock of every variant in every shop. A passed `question` also allows an empty answer, which returns
 * "keep". Returns undefined when the user cancels. The field begins with `before`.
 */
export async function askShelfAmount(question?: string, before?: number): Promise<number | 'keep' | undefined> {
  const mayKeep = question !== undefined;
  const text = await askText(question ?? $t({ defaultMessage: '请输入上架数量' }), {
    placeholder: mayKeep
      ? $t({ defaultMessage: '每个商品数量，不填则不变' })
      : $t({ defaultMessage: '每个门店每个规格的数量' }),
    keyboardType: 'number-pad',
    defaultValue: before?.toString(),
    selectsText: true,
    refuse(typed) {
      if (/^\d+$/.test(typed) || (mayKeep && !typed)) return undefined;
      if (typed.startsWith('-')) return $t({ defaultMessage: '上架数量不能小于0' });
      return typed ? $t({ defaultMessage: '请输入正整数' }) : $t({ defaultMessage: '请输入上架数量' });
    },
  });
  if (text === undefined) return undefined;
  return text ? Number(text) : 'keep';
}
