import { $t } from '#/services/text/intl';
import { reportRight } from '#/trade/report/ReportRight';

/** What cashiers do now and then, by the names that the back office gives it. */
const kinds = (): Record<string, string> => ({
  异常收银: $t({ defaultMessage: '异常收银' }),
  打开钱箱: $t({ defaultMessage: '打开钱箱' }),
  挂单: $t({ defaultMessage: '挂单' }),
  整单取消: $t({ defaultMessage: '整单取消' }),
  删除: $t({ defaultMessage: '删除' }),
  退货: $t({ defaultMessage: '退货' }),
  反结账: $t({ defaultMessage: '反结账' }),
  修改价格: $t({ defaultMessage: '修改价格' }),
  经理折扣: $t({ defaultMessage: '经理折扣' }),
  赠送: $t({ defaultMessage: '赠送' }),
  更改数量: $t({ defaultMessage: '更改数量' }),
});

export const abnormalKinds = () => Object.entries(kinds()).map(([value, label]) => ({ value, label }));

/** The name of a kind in the user's language. One that the app doesn't know is shown as it came. */
export const abnormalLabel = (kind: string): string => kinds()[kind] ?? kind;

/** The kind that a filter starts with. */
export const usualKind = '异常收银';

/** The operations are a report of their own, and a part of how a branch runs. */
export const abnormalRight = [...reportRight('异常收银分析'), ...reportRight('门店经营分析')];

/** What the cameras over the tills have recorded is also opened from the comments of customers. */
export const replayRight = [...abnormalRight, ...reportRight('会员评价')];
