import { $t } from '#/services/text/intl';

/** The kinds of flows of each payment channel, by its codes. */

const citicTypes = (): Record<string, string> => ({
  '01': $t({ defaultMessage: '充值' }),
  '02': $t({ defaultMessage: '转账' }),
  '03': $t({ defaultMessage: '提现' }),
  '04': $t({ defaultMessage: '提现' }),
  '05': $t({ defaultMessage: '提现' }),
  '06': $t({ defaultMessage: '清算' }),
  '10': $t({ defaultMessage: '其他' }),
});
/** 中信银行 and 通联支付 */
export const getCiticType = (code: string): string => citicTypes()[code] ?? '';

const huifuCiticTypes = (): Record<string, string> => ({
  '01': $t({ defaultMessage: '入金分账' }),
  '02': $t({ defaultMessage: '交易划转' }),
  '03': $t({ defaultMessage: '提现' }),
  '04': $t({ defaultMessage: '提现手续费' }),
  '05': $t({ defaultMessage: '提现退汇' }),
  '06': $t({ defaultMessage: '渠道来账（清分文件交易）' }),
  '07': $t({ defaultMessage: '支付交易' }),
  '08': $t({ defaultMessage: '退款交易' }),
  '09': $t({ defaultMessage: '平台商户预付交易' }),
  '10': $t({ defaultMessage: '其他' }),
  '11': $t({ defaultMessage: '平台扣罚' }),
  '12': $t({ defaultMessage: '平台补贴' }),
  '13': $t({ defaultMessage: '实时预清分' }),
  '98': $t({ defaultMessage: '所有（返回明细类型）' }),
  '99': $t({ defaultMessage: '所有（返回汇总类型）' }),
});
/** 汇付-中信 */
export const getHfZxType = (code: string): string | undefined => huifuCiticTypes()[code];

const unitTypes = (): Record<string, string> => ({
  JJ01: $t({ defaultMessage: '平台自营资金划转' }),
  JJ02: $t({ defaultMessage: '用户提现' }),
  JJ03: $t({ defaultMessage: '平台提现' }),
  JJ04: $t({ defaultMessage: '用户退汇' }),
  JJ05: $t({ defaultMessage: '平台退汇' }),
  JJ06: $t({ defaultMessage: '清分入金' }),
  JJ07: $t({ defaultMessage: '来帐登记' }),
  JJ08: $t({ defaultMessage: '提现手续费' }),
  JJ09: $t({ defaultMessage: '不明来账调增登记簿' }),
  JJ10: $t({ defaultMessage: '居间手续费结算' }),
  JJ11: $t({ defaultMessage: '待结算手续费清算回退' }),
  JJ12: $t({ defaultMessage: '28位打款账号调增登记簿' }),
  JJ13: $t({ defaultMessage: '28位打款账号调减登记簿' }),
  JJ15: $t({ defaultMessage: '不明来账调减登记簿' }),
  JJ16: $t({ defaultMessage: '日终清分往自由资金转账' }),
  JJ17: $t({ defaultMessage: '不明来账重新匹配' }),
  JJ18: $t({ defaultMessage: '28位部分退款调减登记簿' }),
  JJ19: $t({ defaultMessage: '28位部分退款失败/退汇调增登记簿' }),
  JJBCEP: $t({ defaultMessage: '管理台调账' }),
  JJJX: $t({ defaultMessage: '结息批量' }),
  JJZZ: $t({ defaultMessage: '转账' }),
  JJRJ: $t({ defaultMessage: '转账入金' }),
  JJXF: $t({ defaultMessage: '支付' }),
  JJTK: $t({ defaultMessage: '退款' }),
  DSPPFB: $t({ defaultMessage: '协议结息批量' }),
  DSRRFB: $t({ defaultMessage: '退汇文件' }),
  DSEIPB: $t({ defaultMessage: '电子内部账利息余额调整' }),
  DSLZRQ: $t({ defaultMessage: '来账资金明细' }),
  DSGDRQ: $t({ defaultMessage: '公共调账到待清算' }),
  DSALRQ: $t({ defaultMessage: '通用调账' }),
  '30000005': $t({ defaultMessage: '通用调账' }),
});
/** 一账通-中信 */
export const getZxType = (code: string): string => unitTypes()[code] ?? '-';

/** 银联商务 */
export const YLSW_TRANS_TYPE_MAP = (): Record<string, string> => ({
  '01': $t({ defaultMessage: '入账' }),
  '02': $t({ defaultMessage: '划付' }),
  '03': $t({ defaultMessage: '提现' }),
  '04': $t({ defaultMessage: '退款' }),
  '05': $t({ defaultMessage: '充值' }),
  '06': $t({ defaultMessage: '手续费' }),
});

const saobeiTypes = (): Record<string, string> => ({
  '1': $t({ defaultMessage: '充值' }),
  '2': $t({ defaultMessage: '转账' }),
  '3': $t({ defaultMessage: '提现' }),
  '4': $t({ defaultMessage: '清算' }),
});
/** 扫呗. Unknown kinds are shown as they come. */
export const getTradeType = (code: string): string => saobeiTypes()[code] ?? code;

/** The kinds of flows at 一账通-平安, in the order of their codes. */
export const PAB_TYPES = ['转入', '充值', '清分'];
export const getPinanType = (code: string): string => PAB_TYPES[Number(code) - 1] ?? code;

/** The kinds of bills at 平安, which only answers for one kind at a time. */
export const PING_AN_TYPES = ['转账', '提现', '充值'];

/** The kinds of documents at the fund server. */
export const ORDER_TYPES = ['转账', '提现', '充值', '清算', '清分', '其他'];

const HUIFU_ORDER_TYPES = [
  '支付收款',
  '支付收款退款失败',
  '充值',
  '账户付款退款',
  '转账转入',
  '账务调账调入',
  '服务费返还',
  '退款手续费返还',
  '取现失败返还',
  '用户充值',
  '取现服务费返还',
  '充值退款失败',
  '账户支付收款',
  '取现',
  '支付收款退款',
  '转账转出',
  '账务调账调出',
  '手续费收取',
  '商户账户取现手续费',
  '用户取现',
  '服务费收取',
  '取现服务费收取',
  '充值退款',
  '账户支付付款',
  '结算',
];
const WITH_RETURNED = [...ORDER_TYPES, '提现退票'];

const statementTypes: Record<string, readonly string[]> = {
  汇付: HUIFU_ORDER_TYPES,
  平安: ['见证+收单充值', '见证+收单退款', '直接支付T1', '提现'],
  '一账通-中信': WITH_RETURNED,
  '一账通-平安': WITH_RETURNED,
  '汇付-中信': ['用户提现', '清分入金', '来帐登记', '提现手续费', '转账入金', '预付完成', '预付支付'],
};
/** Returns the kinds of documents by which a channel's statement can be filtered. */
export const STATEMENT_ORDER_TYPES = (channel: string): readonly string[] => statementTypes[channel] ?? ORDER_TYPES;
