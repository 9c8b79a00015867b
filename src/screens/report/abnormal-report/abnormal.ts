/** Unusual operations of cashiers, by the names of the back office. */
export const ABNORMAL_KINDS = [
  '异常收银',
  '打开钱箱',
  '挂单',
  '整单取消',
  '删除',
  '退货',
  '反结账',
  '修改价格',
  '经理折扣',
  '赠送',
  '更改数量',
] as const;

/** The kind that a filter starts with. */
export const usualKind = '异常收银';
