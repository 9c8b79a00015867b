import { $t } from '#/services/text/intl';

export const yesOrNo = (value: unknown): string =>
  value ? $t({ defaultMessage: '是' }) : $t({ defaultMessage: '否' });
