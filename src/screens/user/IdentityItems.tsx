import type { ComponentProps } from 'react';
import { InputItem } from '#/components/input/InputItem';
import { $t } from '#/services/text/intl';

type Field = ComponentProps<typeof InputItem>;

/** The rows that say whose password is meant. */
export const NameItem = (field: Field) => (
  <InputItem
    title={$t({ defaultMessage: '用户名' })}
    placeholder={$t({ defaultMessage: '输入用户名' })}
    maxLength={15}
    selectTextOnFocus
    autoCapitalize="none"
    {...field}
  />
);

export const PhoneItem = (field: Field) => (
  <InputItem
    title={$t({ defaultMessage: '手机号' })}
    placeholder={$t({ defaultMessage: '输入手机号' })}
    maxLength={11}
    keyboardType="phone-pad"
    {...field}
  />
);
