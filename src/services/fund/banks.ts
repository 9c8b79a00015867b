import type { Option } from '#/services/text/sharedEnums';

/** Banks by their codes at the payment channels. */
export const BANK_CODE_MAP: Option[] = [
  // biome-ignore-start lint/plugin: banks keep their names.
  { value: 'ICBC', label: '中国工商银行' },
  { value: 'ABC', label: '中国农业银行' },
  { value: 'BOC', label: '中国银行' },
  { value: 'CCB', label: '中国建设银行' },
  { value: 'BOCOM', label: '交通银行' },
  { value: 'PSBC', label: '中国邮政储蓄银行' },
  { value: 'CMB', label: '招商银行' },
  { value: 'CITIC', label: '中信银行' },
  { value: 'CEB', label: '中国光大银行' },
  { value: 'HXB', label: '华夏银行' },
  { value: 'CMBC', label: '中国民生银行' },
  { value: 'CGB', label: '广发银行' },
  { value: 'PAB', label: '平安银行' },
  { value: 'CIB', label: '兴业银行' },
  { value: 'SPDB', label: '浦发银行' },
  { value: 'CZBANK', label: '浙商银行' },
  { value: 'CBHB', label: '渤海银行' },
  { value: 'HFB', label: '恒丰银行' },
  { value: 'BOB', label: '北京银行' },
  { value: 'SHBANK', label: '上海银行' },
  { value: 'JSBANK', label: '江苏银行' },
  { value: 'NJCB', label: '南京银行' },
  { value: 'NBBANK', label: '宁波银行' },
  { value: 'HZCB', label: '杭州银行' },
  // biome-ignore-end lint/plugin: banks keep their names.
];
